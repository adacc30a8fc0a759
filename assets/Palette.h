#pragma once

#include <cstdint>

/**
 * Every colour of the game's pictures. Add no other: that all of them match is what makes one world of them.
 */
namespace art {

struct Colour {
	std::uint8_t r = 0, g = 0, b = 0, a = 0;

	constexpr Colour() = default;
	constexpr Colour(std::uint32_t rgb)
		: r(static_cast<std::uint8_t>(rgb >> 16)), g(static_cast<std::uint8_t>(rgb >> 8)),
		  b(static_cast<std::uint8_t>(rgb)), a(255)
	{}

	/** The same colour, 0 (clear) to 1 (solid). */
	constexpr Colour faint(double opacity) const
	{
		Colour result = *this;
		result.a = static_cast<std::uint8_t>(255 * opacity + 0.5);
		return result;
	}

	constexpr bool operator==(const Colour&) const = default;
};

/**
 * What a thing is made of: three tones under a light from the upper left, and the dark tone of its outline.
 */
struct Material {
	Colour edge, dark, mid, light;
};

//                                edge      dark      mid       light
inline constexpr Material lacquer{0x3C1400, 0x642200, 0x923200, 0xC8561A}; // frames, gates, old polished wood
inline constexpr Material timber{0x42240F, 0x75471F, 0xA87038,
								 0xD9A765}; // planks, trunks, soil, leather, straw
inline constexpr Material flame{0x8A2400, 0xE84F00, 0xFF8A1E, 0xFFC24A}; // fire, lanterns, borders
inline constexpr Material gold{0x6E4200, 0xC4820C, 0xF2BC2E, 0xFFF0A0};  // coins, ornaments, honey
inline constexpr Material red{0x500A18, 0x9A1A22, 0xD43A2E, 0xF7876A};   // cloth, blood, seals
inline constexpr Material skin{0x6E3420, 0xCE8A5E, 0xF2BE90, 0xFFE4C4};
inline constexpr Material leaf{0x1C3818, 0x3C6A22, 0x6C9E2E, 0xB0D050};
inline constexpr Material jade{0x0E302E, 0x1C5C52, 0x36927A, 0x88D2AC};  // pines, moss, frogs, green stones
inline constexpr Material water{0x18345E, 0x2C66A0, 0x56A2D8, 0xB4E4F6}; // also sky, ice and blue cloth
inline constexpr Material violet{0x30164A, 0x5E307C, 0x9258B0, 0xD0A2E2};
inline constexpr Material steel{0x2A3040, 0x5A6678, 0x98A6B4, 0xE0EAEE}; // also stone
inline constexpr Material paper{0x6A5642, 0xBAA484, 0xEADCBE, 0xFFFBEE}; // also white cloth, bone, snow
inline constexpr Material ink{0x16101E, 0x2C2438, 0x4A4058, 0x7C7088};   // black hair, night suits, shadows

/** Lacquer in the shade: dark enough for yellow captions. */
inline constexpr Material shadedLacquer{lacquer.edge, lacquer.edge, lacquer.dark, lacquer.mid};

inline constexpr Material materials[] = {lacquer, timber, flame,  gold,  red,   skin, leaf,
										 jade,    water,  violet, steel, paper, ink};

} // namespace art
