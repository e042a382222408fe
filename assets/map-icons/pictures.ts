// Written by make.ts: the bundler wants each picture named.

import attraction from "./attraction.png";
import attractionGrey from "./attraction-grey.png";
import bars from "./bars.png";
import barsGrey from "./bars-grey.png";
import beach from "./beach.png";
import beachGrey from "./beach-grey.png";
import beauty from "./beauty.png";
import beautyGrey from "./beauty-grey.png";
import business from "./business.png";
import business_center from "./business_center.png";
import business_centerGrey from "./business_center-grey.png";
import businessGrey from "./business-grey.png";
import car_service from "./car_service.png";
import car_serviceGrey from "./car_service-grey.png";
import car_wash from "./car_wash.png";
import car_washGrey from "./car_wash-grey.png";
import cave from "./cave.png";
import caveGrey from "./cave-grey.png";
import charging from "./charging.png";
import chargingGrey from "./charging-grey.png";
import church from "./church.png";
import churchGrey from "./church-grey.png";
import clothes from "./clothes.png";
import clothesGrey from "./clothes-grey.png";
import coffee from "./coffee.png";
import coffeeGrey from "./coffee-grey.png";
import community from "./community.png";
import communityGrey from "./community-grey.png";
import conference_hall from "./conference_hall.png";
import conference_hallGrey from "./conference_hall-grey.png";
import coworking from "./coworking.png";
import coworkingGrey from "./coworking-grey.png";
import education from "./education.png";
import educationGrey from "./education-grey.png";
import favPin from "./fav-pin.png";
import food from "./food.png";
import foodGrey from "./food-grey.png";
import fuel from "./fuel.png";
import fuelGrey from "./fuel-grey.png";
import government from "./government.png";
import governmentGrey from "./government-grey.png";
import headingArrow from "./heading-arrow.png";
import health from "./health.png";
import healthGrey from "./health-grey.png";
import historic from "./historic.png";
import historicGrey from "./historic-grey.png";
import hotel from "./hotel.png";
import hotelGrey from "./hotel-grey.png";
import industry from "./industry.png";
import industryGrey from "./industry-grey.png";
import laundry from "./laundry.png";
import laundryGrey from "./laundry-grey.png";
import mall from "./mall.png";
import mallGrey from "./mall-grey.png";
import market from "./market.png";
import marketGrey from "./market-grey.png";
import money from "./money.png";
import moneyGrey from "./money-grey.png";
import mosque from "./mosque.png";
import mosqueGrey from "./mosque-grey.png";
import museum from "./museum.png";
import museumGrey from "./museum-grey.png";
import national_park from "./national_park.png";
import national_parkGrey from "./national_park-grey.png";
import office from "./office.png";
import officeGrey from "./office-grey.png";
import other from "./other.png";
import otherGrey from "./other-grey.png";
import park from "./park.png";
import parkGrey from "./park-grey.png";
import parking from "./parking.png";
import parkingGrey from "./parking-grey.png";
import pet from "./pet.png";
import petGrey from "./pet-grey.png";
import pharmacy from "./pharmacy.png";
import pharmacyGrey from "./pharmacy-grey.png";
import police from "./police.png";
import policeGrey from "./police-grey.png";
import post from "./post.png";
import postGrey from "./post-grey.png";
import repAccident from "./rep-accident.png";
import repAnimal from "./rep-animal.png";
import repBorder from "./rep-border.png";
import repBump from "./rep-bump.png";
import repCamera from "./rep-camera.png";
import repClosed from "./rep-closed.png";
import repGate from "./rep-gate.png";
import repHazard from "./rep-hazard.png";
import repJam from "./rep-jam.png";
import repPit from "./rep-pit.png";
import repPolice from "./rep-police.png";
import repRailway from "./rep-railway.png";
import repRoadwork from "./rep-roadwork.png";
import repToll from "./rep-toll.png";
import repWater from "./rep-water.png";
import residence from "./residence.png";
import residenceGrey from "./residence-grey.png";
import shop from "./shop.png";
import shop_food from "./shop_food.png";
import shop_foodGrey from "./shop_food-grey.png";
import shopGrey from "./shop-grey.png";
import sport from "./sport.png";
import sportGrey from "./sport-grey.png";
import temple from "./temple.png";
import templeGrey from "./temple-grey.png";
import toilets from "./toilets.png";
import toiletsGrey from "./toilets-grey.png";
import transport from "./transport.png";
import transportGrey from "./transport-grey.png";
import viewpoint from "./viewpoint.png";
import viewpointGrey from "./viewpoint-grey.png";
import waterfall from "./waterfall.png";
import waterfallGrey from "./waterfall-grey.png";

/**
 * Looks a picture up by its file name without the ending. Categories come first, each followed by
 * its "-grey" twin, so a name can be put together, as "fuel" and "fuel-grey"; then the reports
 * with "rep-" before the kind, then two single pictures. The prefix matters: "police" is the
 * place, "rep-police" the report. The keys keep their hyphens, only the variables lose them. As
 * the names are written out, the compiler knows each one and can refuse a wrong one. Whatever is
 * changed by hand here is gone after the next run of make.ts: a new picture belongs in its tables.
 */
export const PICTURES = {
  fuel: fuel,
  "fuel-grey": fuelGrey,
  food: food,
  "food-grey": foodGrey,
  bars: bars,
  "bars-grey": barsGrey,
  coffee: coffee,
  "coffee-grey": coffeeGrey,
  toilets: toilets,
  "toilets-grey": toiletsGrey,
  hotel: hotel,
  "hotel-grey": hotelGrey,
  money: money,
  "money-grey": moneyGrey,
  pharmacy: pharmacy,
  "pharmacy-grey": pharmacyGrey,
  health: health,
  "health-grey": healthGrey,
  temple: temple,
  "temple-grey": templeGrey,
  beach: beach,
  "beach-grey": beachGrey,
  viewpoint: viewpoint,
  "viewpoint-grey": viewpointGrey,
  market: market,
  "market-grey": marketGrey,
  parking: parking,
  "parking-grey": parkingGrey,
  car_service: car_service,
  "car_service-grey": car_serviceGrey,
  business: business,
  "business-grey": businessGrey,
  coworking: coworking,
  "coworking-grey": coworkingGrey,
  business_center: business_center,
  "business_center-grey": business_centerGrey,
  office: office,
  "office-grey": officeGrey,
  conference_hall: conference_hall,
  "conference_hall-grey": conference_hallGrey,
  shop_food: shop_food,
  "shop_food-grey": shop_foodGrey,
  police: police,
  "police-grey": policeGrey,
  museum: museum,
  "museum-grey": museumGrey,
  attraction: attraction,
  "attraction-grey": attractionGrey,
  historic: historic,
  "historic-grey": historicGrey,
  park: park,
  "park-grey": parkGrey,
  waterfall: waterfall,
  "waterfall-grey": waterfallGrey,
  cave: cave,
  "cave-grey": caveGrey,
  church: church,
  "church-grey": churchGrey,
  mosque: mosque,
  "mosque-grey": mosqueGrey,
  clothes: clothes,
  "clothes-grey": clothesGrey,
  beauty: beauty,
  "beauty-grey": beautyGrey,
  car_wash: car_wash,
  "car_wash-grey": car_washGrey,
  education: education,
  "education-grey": educationGrey,
  government: government,
  "government-grey": governmentGrey,
  charging: charging,
  "charging-grey": chargingGrey,
  sport: sport,
  "sport-grey": sportGrey,
  pet: pet,
  "pet-grey": petGrey,
  mall: mall,
  "mall-grey": mallGrey,
  shop: shop,
  "shop-grey": shopGrey,
  transport: transport,
  "transport-grey": transportGrey,
  national_park: national_park,
  "national_park-grey": national_parkGrey,
  laundry: laundry,
  "laundry-grey": laundryGrey,
  post: post,
  "post-grey": postGrey,
  residence: residence,
  "residence-grey": residenceGrey,
  community: community,
  "community-grey": communityGrey,
  industry: industry,
  "industry-grey": industryGrey,
  other: other,
  "other-grey": otherGrey,
  "rep-camera": repCamera,
  "rep-water": repWater,
  "rep-animal": repAnimal,
  "rep-roadwork": repRoadwork,
  "rep-jam": repJam,
  "rep-pit": repPit,
  "rep-accident": repAccident,
  "rep-closed": repClosed,
  "rep-railway": repRailway,
  "rep-bump": repBump,
  "rep-toll": repToll,
  "rep-border": repBorder,
  "rep-gate": repGate,
  "rep-police": repPolice,
  "rep-hazard": repHazard,
  "heading-arrow": headingArrow,
  "fav-pin": favPin,
} as const;
