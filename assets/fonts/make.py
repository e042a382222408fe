"""Makes the app's five faces and a slanted one: Manrope, joined by the letters that it lacks.

One file per weight holds every letter the app writes, so a line of any language has the same weight
and height on a phone and in a browser. (Android would otherwise take missing letters from its own
fonts, always in regular weight, and a whole text in italics, for which Manrope has no face.) The letters come from Noto Sans, whose proportions match: Thai,
Armenian, and the capital schwa with which many Azerbaijani texts begin.

Needs Python with fonttools (Debian: python3-fonttools) and four npm packages:

    npm install --no-save @expo-google-fonts/{manrope,noto-sans,noto-sans-thai,noto-sans-armenian}@0.4.2
    python3 assets/fonts/make.py
"""

from math import radians, tan
from pathlib import Path
from tempfile import TemporaryDirectory

from fontTools.merge import Merger
from fontTools.subset import Options, Subsetter
from fontTools.ttLib import TTFont
from fontTools.ttLib.scaleUpem import scale_upem
from fontTools.ttLib.tables.otTables import Anchor

HERE = Path(__file__).parent
PACKAGES = HERE.parent.parent / "node_modules" / "@expo-google-fonts"
WEIGHTS = ["400Regular", "500Medium", "600SemiBold", "700Bold", "800ExtraBold"]
COMPANIONS = {
    ("noto-sans", "NotoSans"): [0x018F],
    ("noto-sans-thai", "NotoSansThai"): range(0x0E01, 0x0E5C),
    ("noto-sans-armenian", "NotoSansArmenian"): [*range(0x0531, 0x0590), *range(0xFB13, 0xFB18)],
}


def face(package: str, name: str, weight: str) -> TTFont:
    return TTFont(PACKAGES / package / weight / f"{name}_{weight}.ttf")


def letters_of(font: TTFont, codes) -> TTFont:
    options = Options()
    options.layout_features = ["*"]
    options.notdef_outline = True
    subsetter = Subsetter(options)
    subsetter.populate(unicodes=codes)
    subsetter.subset(font)
    return font


SLANT_DEGREES = 11
SLANT = tan(radians(SLANT_DEGREES))


def anchors_in(table, seen):
    """Where marks are joined to letters."""
    if isinstance(table, Anchor):
        yield table
    elif isinstance(table, list):
        for each in table:
            yield from anchors_in(each, seen)
    elif hasattr(table, "__dict__") and id(table) not in seen:
        seen.add(id(table))
        for each in vars(table).values():
            yield from anchors_in(each, seen)


def slanted(font: TTFont) -> TTFont:
    glyphs = font["glyf"]
    for name in font.getGlyphOrder():
        glyph = glyphs[name]
        if glyph.isComposite():
            for part in glyph.components:
                part.x += round(part.y * SLANT)
        elif glyph.numberOfContours:
            glyph.coordinates.transform(((1, 0), (SLANT, 1)))
            glyph.coordinates.toInt()
            # Browsers refuse a face that marks more than the first point as overlapping.
            glyph.flags[1:] = bytes(flag & 1 for flag in glyph.flags[1:])
        glyph.removeHinting()
    for name in font.getGlyphOrder():
        glyphs[name].recalcBounds(glyphs)
        font["hmtx"][name] = (font["hmtx"][name][0], getattr(glyphs[name], "xMin", 0))
    for anchor in anchors_in(font["GPOS"].table, set()):
        anchor.XCoordinate += round(anchor.YCoordinate * SLANT)
    for table in ["fpgm", "prep", "cvt ", "gasp"]:
        if table in font:
            del font[table]
    font["post"].italicAngle = -SLANT_DEGREES
    font["head"].macStyle |= 0b10
    font["OS/2"].fsSelection = font["OS/2"].fsSelection & ~0b1000000 | 0b1
    return font


for weight in WEIGHTS:
    manrope = face("manrope", "Manrope", weight)
    with TemporaryDirectory() as folder:
        parts = [f"{folder}/manrope.ttf"]
        manrope.save(parts[0])
        for (package, name), codes in COMPANIONS.items():
            companion = letters_of(face(package, name, weight), codes)
            scale_upem(companion, manrope["head"].unitsPerEm)
            parts.append(f"{folder}/{name}.ttf")
            companion.save(parts[-1])
        joined = Merger().merge(parts)
    # Manrope's own, a fifth of the font size, lets the words of small texts run together.
    for code in [0x20, 0xA0]:
        joined["hmtx"][joined.getBestCmap()[code]] = (joined["head"].unitsPerEm // 4, 0)
    # The line stays as high as Manrope's: the tallest Thai syllable fits into it.
    for table, fields in {
        "hhea": ["ascent", "descent", "lineGap"],
        "OS/2": ["sTypoAscender", "sTypoDescender", "sTypoLineGap", "usWinAscent", "usWinDescent"],
    }.items():
        for field in fields:
            setattr(joined[table], field, getattr(manrope[table], field))
    joined["name"] = manrope["name"]
    joined.save(HERE / f"Manrope_{weight}.ttf")

# Android looks for a text in italics under this name.
slanted(TTFont(HERE / "Manrope_400Regular.ttf")).save(HERE / "Manrope_400Regular_italic.ttf")
