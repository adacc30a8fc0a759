#include <SDL_ttf.h>
#include <algorithm>
#include <bit>
#include <map>
#include <sstream>

#include "core/Log.h"
#include "host/DrawingWork.h"
#include "host/Resources.h"
#include "host/Sdl.h"
#include "host/TextCache.h"

namespace vestarn::host {

class Font {
public:
	explicit Font(TTF_Font* face) : face(face) {}
	~Font()
	{
		if (face)
			TTF_CloseFont(face);
	}
	Font(const Font&) = delete;
	Font& operator=(const Font&) = delete;

	TTF_Font* const face; // none when the system has none either
};

namespace {

constexpr std::size_t mostDrawnPixels = 4'000'000;
constexpr std::size_t pixelsForEntry = 1000; // what a text costs beside its pixels
constexpr std::size_t mostMeasuredBytes = 1'000'000;
constexpr std::size_t bytesForEntry = 150;
constexpr std::size_t widestLine = 1000; // in bytes; no screen shows as many letters

constexpr int smallestSize = 5, largestSize = 100;

/** Up to this size full hinting rounds the gaps between words away. */
constexpr int largestLightlyHinted = 11;

/** Faces with all Vietnamese letters, the best first. */
constexpr const char* systemFaces[] = {
	"/usr/share/fonts/truetype/roboto/hinted/Roboto-Regular.ttf",
	"/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf",
	"/usr/share/fonts/truetype/noto/NotoSans-Regular.ttf",
	"/usr/share/fonts/truetype/liberation/LiberationSans-Regular.ttf",
	"/usr/share/fonts/truetype/liberation2/LiberationSans-Regular.ttf",
	"/usr/share/fonts/truetype/freefont/FreeSans.ttf",
	"/usr/share/fonts/truetype/ubuntu/Ubuntu-R.ttf",
	"/usr/share/fonts/opentype/urw-base35/NimbusSans-Regular.otf",
	"/System/Library/Fonts/Supplemental/Arial.ttf",
	"/system/fonts/Roboto-Regular.ttf",
	"C:/Windows/Fonts/arial.ttf",
};

struct DrawnText {
	Texture texture;
	TextSize size;
};

TextCache<DrawnText> drawnTexts(mostDrawnPixels);
TextCache<TextSize> measuredTexts(mostMeasuredBytes);
std::vector<ShownText> shown;
bool isMapLabelled = false;

/** The pixel size stands beside the faces, one line for each: its name and the size. */
int sizeOf(const std::string& folder, const std::string& face)
{
	const Bytes table = readResource(folder + "sizes");
	std::istringstream lines(table ? std::string(table.begin(), table.end()) : "");
	std::string name;
	for (int size; lines >> name >> size;)
		if (name == face)
			return std::clamp(size, smallestSize, largestSize);
	return folder.ends_with("x1/") ? 9 : 15;
}

/** A damaged file may open all the same, and one of symbols has them in place of plain letters. */
bool hasLetters(TTF_Font* face)
{
	constexpr Uint16 rarest = 0x1EBF; // ế
	int left = 0, right = 0;
	return TTF_GlyphIsProvided(face, rarest) &&
		   TTF_GlyphMetrics(face, rarest, &left, &right, nullptr, nullptr, nullptr) == 0 && right > left;
}

/** None when no text could be read in it. */
TTF_Font* openFile(const std::string& file, int size)
{
	TTF_Font* const face = TTF_OpenFont(file.c_str(), size);
	if (face && !hasLetters(face)) {
		TTF_CloseFont(face);
		return nullptr;
	}
	if (face && size <= largestLightlyHinted)
		TTF_SetFontHinting(face, TTF_HINTING_LIGHT);
	return face;
}

TTF_Font* openOwnFace(const std::string& file, int size)
{
	TTF_Font* const face = file.empty() ? nullptr : openFile(file, size);
	if (!file.empty() && !face)
		Log::once(Log::Level::warning, text("damaged font: ", file));
	return face;
}

TTF_Font* openSystemFace(int size)
{
	for (const char* file : systemFaces)
		if (TTF_Font* const face = openFile(file, size))
			return face;
	Log::once(Log::Level::error, "no font at all: texts stay invisible");
	return nullptr;
}

FontRef loadFont(const std::string& resource)
{
	const auto nameAt = resource.rfind('/') + 1;
	const std::string folder = "res/" + resource.substr(0, nameAt);
	const int size = sizeOf(folder, resource.substr(nameAt));
	if (!TTF_WasInit())
		TTF_Init();
	TTF_Font* const own = openOwnFace(resourceFile("res/" + resource, {".ttf", ".otf"}), size);
	return std::make_shared<Font>(own ? own : openSystemFace(size));
}

/** Signs that few faces have, and what looks much like them. */
constexpr struct {
	std::string_view sign;
	Uint16 code;
	std::string_view likeness;
} rareSigns[] = {{"✓", 0x2713, "√"}, {"→", 0x2192, "»"}};

/** A text is one line: what would break it is a blank. */
std::string oneLine(const Font& font, std::string_view letters)
{
	std::string line(letters);
	for (const auto& [sign, code, likeness] : rareSigns)
		if (line.find(sign) != std::string::npos && !TTF_GlyphIsProvided(font.face, code))
			for (std::size_t at = 0; (at = line.find(sign, at)) != std::string::npos;)
				line.replace(at, sign.size(), likeness);
	std::ranges::replace_if(
		line, [](unsigned char byte) { return byte < ' '; }, ' ');
	return line;
}

DrawnText makeText(const Font& font, std::string_view letters, SDL_Color colour)
{
	drawingWork.textsMade++;
	SDL_Surface* const surface = TTF_RenderUTF8_Blended(font.face, oneLine(font, letters).c_str(), colour);
	if (!surface) // also when it has no width, such as an accent alone
		return {};
	DrawnText text{Texture(SDL_CreateTextureFromSurface(renderer, surface)), {surface->w, surface->h}};
	SDL_FreeSurface(surface);
	return text;
}

/** Its first bytes, in whole letters. */
std::string_view startOf(std::string_view letters, std::size_t bytes)
{
	while (bytes < letters.size() && bytes > 0 && (letters[bytes] & 0xC0) == 0x80)
		bytes--;
	return letters.substr(0, bytes);
}

const DrawnText& drawnText(const Font& font, std::string_view letters, SDL_Color colour)
{
	const TextKey key{&font, std::bit_cast<std::uint32_t>(colour), letters};
	if (DrawnText* const known = drawnTexts.find(key)) {
		if (!known->texture.get() && known->size.w > 0)
			*known = makeText(font, letters, colour); // its window is gone
		return *known;
	}
	DrawnText text = makeText(font, letters, colour);
	const std::size_t weight = std::size_t{1} * text.size.w * text.size.h + pixelsForEntry;
	return drawnTexts.add(key, std::move(text), weight);
}

} // namespace

FontRef openFont(const std::string& resource)
{
	static std::map<std::string, FontRef> fonts;
	auto& font = fonts[resource];
	if (!font)
		font = loadFont(resource);
	return font;
}

TextSize measureText(Font& font, std::string_view letters)
{
	if (!font.face)
		return {0, 0};
	const TextKey key{&font, 0, letters};
	if (const TextSize* const known = measuredTexts.find(key))
		return *known;
	drawingWork.textsMeasured++;
	TextSize size{};
	TTF_SizeUTF8(font.face, oneLine(font, letters).c_str(), &size.w, &size.h);
	return measuredTexts.add(key, size, letters.size() + bytesForEntry);
}

/** A list may draw all that it has: what nobody would see costs no more than its measure. */
void drawText(Font& font, std::string_view letters, int x, int y, Anchor anchor, const Colour& colour)
{
	letters = startOf(letters, widestLine);
	const auto [w, h] = measureText(font, letters);
	const int left = anchor == Anchor::left ? x : anchor == Anchor::right ? x - w : x - w / 2;
	const Area whole{left, y, w, h}, visible = visiblePart(whole);
	if (visible.isEmpty())
		return;
	const DrawnText& text = drawnText(font, letters, bytesOf(colour));
	if (!text.texture.get())
		return;
	placeTexture(text.texture.get(), whole);
	shown.push_back(
		{std::string(letters), left, y, w, h, visible.x, visible.y, visible.w, visible.h, isMapLabelled});
}

void labelMap(bool isMap) { isMapLabelled = isMap; }

void forgetShownTexts()
{
	shown.clear();
	isMapLabelled = false;
}

void coverShownTexts(const Area& area)
{
	constexpr int lowestText = 10;
	if (area.h < lowestText) // bars over hundreds of heads
		return;
	std::erase_if(shown, [&](const ShownText& each) {
		const Area text = Area{each.x, each.y, each.w, each.h}.cutTo(screen);
		return text.cutTo(area) == text;
	});
}

const std::vector<ShownText>& shownTexts() { return shown; }

} // namespace vestarn::host
