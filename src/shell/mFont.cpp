/*
 * Builds the fonts from a table of styles, draws text in them, and breaks text into lines. A
 * font's id is its index in the table, so the order of the rows matters; init fills the static
 * fonts from it, and drawing looks up colour and shadow there again. Widths come from the host in
 * physical pixels and are divided by the zoom. Lines are broken either by measuring the text or,
 * in EstimatedWrap, by counting letters at the width of an "o", which needs no measuring for each
 * line.
 */
#include "shell/mFont.h"

#include <algorithm>
#include <vector>

#include "core/Text.h"
#include "shell/mGraphics.h"

namespace vestarn {

namespace {

enum class Shadow { none, below, right };

struct Style {
	// The static font that init fills; null where an id has none, and init passes over it.
	Ref<mFont>* font;
	const char* face;
	host::Colour colour;
	Shadow shadow = Shadow::none;
	host::Colour shadowColour{};
};

constexpr host::Colour black{0, 0, 0};
constexpr host::Colour grey{0.33203125, 0.33203125, 0.33203125};
constexpr host::Colour white{1, 1, 1};
constexpr host::Colour red{1, 0, 0};
constexpr host::Colour green{0, 1, 0};
constexpr host::Colour blue{0, 0, 1};
constexpr host::Colour yellow{1, 235 / 255.0f, 4 / 255.0f};
constexpr host::Colour lightRed{1, 0.48, 0.4}, lightBlue{0.36, 0.7, 1}; // to read on dark ground
constexpr host::Colour orange{0.95703125, 0.609375, 0.21875};

/** By id; there is no font 6. */
constexpr Style styles[] = {
	{&mFont::gI, "chelthm", white},
	{&mFont::tahoma_7b_red, "barmeneb", red},
	{&mFont::tahoma_7b_blue, "barmeneb", {0.34765625, 0.58984375, 0.99609375}},
	{&mFont::tahoma_7b_purple, "barmeneb", {0.8046875, 0, 0.99609375}},
	{&mFont::tahoma_7b_yellow, "barmeneb", {0.99609375, 0.6640625, 0}},
	{&mFont::tahoma_7b_green, "barmeneb", green},
	{nullptr, "chelthm", white},
	{&mFont::tahoma_7b_white, "barmeneb", white},
	{&mFont::tahoma_7, "barmeneb", black},
	{&mFont::tahoma_7_blue1, "barmeneb", {0, 0.99609375, 0.99609375}},
	{&mFont::tahoma_7_white, "chelthm", white},
	{&mFont::tahoma_7_yellow, "chelthm", yellow},
	{&mFont::tahoma_7_grey, "chelthm", grey},
	{&mFont::tahoma_7_red, "chelthm", lightRed},
	{&mFont::tahoma_7_blue, "chelthm", lightBlue},
	{&mFont::tahoma_7_green, "chelthm", {0.515625, 0.77734375, 0.16015625}},
	{&mFont::tahoma_8b, "chelthm", {0.9296875, 0.87890625, 0.08984375}},
	{&mFont::number_yellow, "chelthm", yellow, Shadow::right, black},
	{&mFont::number_red, "chelthm", red, Shadow::right, black},
	{&mFont::number_green, "barmeneb", green, Shadow::right, black},
	{&mFont::number_white, "chelthm", white, Shadow::right, black},
	{&mFont::number_orange, "chelthm", orange, Shadow::right, black},
	{&mFont::numberb_yellow, "chelthm", yellow, Shadow::below, grey},
	{&mFont::numberb_red, "chelthm", red, Shadow::below, grey},
	{&mFont::numberb_green, "chelthm", green, Shadow::below, grey},
	{&mFont::numberb_white, "staccato", white, Shadow::below, grey},
	{&mFont::numberb_orange, "staccato", orange, Shadow::below, grey},
	{&mFont::tahoma_7_white_b, "staccato", white},
	{&mFont::bigNumber_red, "staccato", red, Shadow::below, grey},
	{&mFont::bigNumber_While, "staccato", white, Shadow::below, grey},
	{&mFont::bigNumber_yellow, "staccato", yellow, Shadow::below, black},
	{&mFont::bigNumber_green, "staccato", green, Shadow::below, grey},
	{&mFont::bigNumber_orange, "staccato", orange, Shadow::below, grey},
	{&mFont::bigNumber_blue, "staccato", blue, Shadow::below, grey},
	{&mFont::tahoma_7_gold_soft, "chelthm", {0.66015625, 0.43359375, 0.0859375}},
	{&mFont::tahoma_7_silver, "chelthm", {0.60, 0.68, 0.74}},
	{&mFont::tahoma_7_deep_blue, "chelthm", {0, 0.28, 0.66}}, // these two on light pages
	{&mFont::tahoma_7_deep_green, "chelthm", {0.1, 0.4, 0.08}},
};
constexpr int styleCount = std::size(styles);

// Both 2 and 3 centre the text, and an unknown value puts it at the left.
host::Anchor anchorOf(int align)
{
	switch (align) {
	case mFont::RIGHT: return host::Anchor::right;
	case mFont::CENTER:
	case 3: return host::Anchor::centre;
	default: return host::Anchor::left;
	}
}

// An id outside the table gets style 0, so the index is valid for negative ids too.
const Style& styleOf(int id) { return styles[id >= 0 && id < styleCount ? id : 0]; }

Array<std::string> arrayOf(const std::vector<std::string>& texts)
{
	return Array<std::string>(std::span(texts));
}

/** Takes the first line off a text that is too long for one; its first `fits` bytes have room. */
std::string_view takeLine(std::string_view& text, std::size_t fits)
{
	// The search includes the byte just after those that fit, because a blank there is dropped
	// anyway: "abc def" with room for 3 gives "abc" and leaves "def". The text must not be empty,
	// which holds because callers come here only when fewer bytes fit than there are.
	const std::size_t blank = text.rfind(' ', fits);
	const bool isCutAtBlank = blank != std::string_view::npos;
	// Each line takes a letter, however narrow it is.
	const std::size_t length = isCutAtBlank ? blank : std::max(fits, Letters(text).begin()->bytes.size());
	const std::string_view line = text.substr(0, length);
	text.remove_prefix(isCutAtBlank ? length + 1 : length);
	return line;
}

/** Wraps a text as if all its letters were equally wide. */
class EstimatedWrap {
public:
	// The letters are views into the text, which must outlive this object.
	EstimatedWrap(std::string_view text, int letterWidth, int lineWidth)
		: letterWidth_(letterWidth), lineWidth_(lineWidth)
	{
		for (const auto& letter : Letters(text))
			letters_.push_back(letter.bytes);
		// This is -1 for an empty text, for which lines() then returns nothing.
		last_ = static_cast<int>(letters_.size()) - 1;
	}

	std::vector<std::string> lines() const
	{
		std::vector<std::string> lines;
		for (int begin = 0; begin <= last_;) {
			const int end = endOfLine(begin);
			lines.push_back(line(begin, end));
			// endOfLine never returns less than its begin, so each round moves on. Blanks at the
			// break belong to neither line.
			begin = end + 1;
			while (begin <= last_ && is(" ", begin))
				begin++;
		}
		return lines;
	}

private:
	bool is(std::string_view letter, int index) const { return letters_[index] == letter; }

	/** The last letter of the line that begins at a letter. */
	int endOfLine(int begin) const
	{
		// With letters 6 wide and a line of 30, this stops five letters after the first. For "abcd
		// efgh" that is the "e"; the search back then ends the line at "d", and the next begins at
		// "e".
		int end = begin;
		while (end < last_ && (end - begin) * letterWidth_ < lineWidth_)
			if (is("\n", ++end))
				break;
		// Past this check end + 1 is a valid index, which the search back relies on.
		if (end == last_ || is(" ", end + 1))
			return end;
		// If the loop stopped at a line break, the line can end just before it. The break then
		// begins the next line, where line() takes it off.
		for (int earlier = end; earlier > begin; earlier--)
			if (is("\n", earlier + 1) || (is(" ", earlier + 1) && !is(" ", earlier)))
				return earlier;
		return end;
	}

	/** Without the line breaks at either end. */
	std::string line(int first, int last) const
	{
		// Only one break goes at each end. A line that is nothing but a break becomes an empty
		// one.
		if (first <= last && is("\n", first))
			first++;
		if (first <= last && is("\n", last))
			last--;
		std::string line;
		for (int i = first; i <= last; i++)
			line += letters_[i];
		return line;
	}

	std::vector<std::string_view> letters_;
	int last_;
	const int letterWidth_, lineWidth_;
};

} // namespace

void mFont::init()
{
	for (int id = 0; id < styleCount; id++)
		if (styles[id].font)
			*styles[id].font = make<mFont>(id);
}

mFont::mFont(int id) : mFont(id, text("FontSys/x", mGraphics::zoomLevel, "/", styleOf(id).face)) {}

// The width of the "o" is measured with face_, so face_ must stay declared before letterWidth_.
mFont::mFont(int id, const std::string& face)
	: id(id), face_(host::openFont(face)), letterWidth_(getWidth("o"))
{}

void mFont::drawString(mGraphics& g, std::string_view st, int x, int y, int align) const
{
	draw(g, st, x, y, align, id);
}

void mFont::drawString(mGraphics& g, std::string_view st, int x, int y, int align,
					   const Ref<mFont>& font) const
{
	// The lower copy goes first, so that the text covers it. A font with id 0 has nothing to draw,
	// so this font's own id is used instead.
	draw(g, st, x, y + 1, align, font->id > 0 ? font->id : id);
	draw(g, st, x, y, align, id);
}

void mFont::draw(mGraphics& g, std::string_view st, int x, int y, int align, int idFont) const
{
	if (idFont < 1 || idFont >= styleCount)
		return; // the font 0 only measures
	const Style& style = styleOf(idFont);
	const auto put = [&](int dx, int dy, const host::Colour& colour) {
		g.drawString(st, x + dx, y + dy, *face_, anchorOf(align), colour);
	};
	// The shadow is drawn before the text, which then covers it. The offsets are logical pixels:
	// with a shadow to the right, text at (10, 20) has its shadow at (8, 17) and its face at (7,
	// 17).
	switch (style.shadow) {
	case Shadow::none: return put(-1, 0, style.colour);
	case Shadow::below: put(-1, 1, style.shadowColour); return put(-1, 0, style.colour);
	case Shadow::right: put(-2, -3, style.shadowColour); return put(-3, -3, style.colour);
	}
}

int mFont::getWidth(std::string_view s) const
{
	// The division rounds down: 25 physical pixels at zoom 2 count as 12.
	return host::measureText(*face_, s).w / mGraphics::zoomLevel;
}

int mFont::getHeight() const
{
	// Measured at the first call and kept in physical pixels, with the 2 added before the zoom
	// divides: 24 at zoom 2 gives 13.
	if (height_ < 1)
		height_ = host::measureText(*face_, "Adg").h + 2;
	return height_ / mGraphics::zoomLevel;
}

std::size_t mFont::lengthThatFits(std::string_view text, int lineWidth) const
{
	// No letter is narrower than a pixel, so a line looks at no more of a long text than it can hold.
	std::vector<std::size_t> ends;
	for (std::size_t end = 0; const auto& letter : Letters(text)) {
		// Collects the byte offset after each letter, so a cut never falls inside a letter of
		// several bytes.
		ends.push_back(end += letter.bytes.size());
		if (std::ssize(ends) > lineWidth)
			break;
	}
	// A binary search, which counts on a longer beginning never being narrower. With three
	// one-byte letters 6 wide and a line of 13, the widths are 6, 12 and 18, and the result is 2.
	// It is 0 when not even the first letter fits.
	const auto tooWide = std::ranges::partition_point(
		ends, [&](std::size_t end) { return getWidth(text.substr(0, end)) <= lineWidth; });
	return tooWide == ends.begin() ? 0 : tooWide[-1];
}

MyVector<std::string> mFont::splitFontVector(std::string_view src, int lineWidth) const
{
	MyVector<std::string> lines;
	const auto addLine = [&](std::string_view line) { lines.addElement(std::string(line)); };
	while (!src.empty()) {
		const std::size_t newline = src.find('\n');
		std::string_view rest = src.substr(0, newline);
		// takeLine always shortens the rest, so this ends even when the line is narrower than a
		// letter.
		for (std::size_t fits; (fits = lengthThatFits(rest, lineWidth)) < rest.size();)
			addLine(takeLine(rest, fits));
		// A blank remainder is kept only before a line break: "a\n\nb" gives "a", an empty line
		// and "b", while blanks at the very end add no line.
		if (newline != std::string_view::npos || !trim(rest).empty())
			addLine(rest);
		src.remove_prefix(newline == std::string_view::npos ? src.size() : newline + 1);
	}
	return lines;
}

Array<std::string> mFont::splitFontArray(std::string_view src, int lineWidth) const
{
	return arrayOf(splitFontVector(src, lineWidth).snapshot());
}

Array<std::string> mFont::splitStrInLine(std::string_view src, int lineWidth) const
{
	// Up to four letters stay together in one line, whatever the width.
	if (letterCount(src) < 5)
		return {std::string(src)};
	return arrayOf(EstimatedWrap(src, letterWidth_, lineWidth).lines());
}

Array<std::string> mFont::splitStringSv(std::string_view text, std::string_view separator)
{
	std::vector<std::string> pieces;
	std::size_t from = 0;
	// An empty separator would be found at the same place for ever, so the text then stays in one
	// piece. "a,,b" split at "," gives "a", an empty piece and "b".
	for (std::size_t at; !separator.empty() && (at = text.find(separator, from)) != text.npos;
		 from = at + separator.size())
		pieces.emplace_back(text.substr(from, at - from));
	pieces.emplace_back(text.substr(from));
	return arrayOf(pieces);
}

} // namespace vestarn
