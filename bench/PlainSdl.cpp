/*
 * Records the SDL calls that some work makes and plays them back without the client, to show how
 * much time the client adds. While isRecording is set, each __wrap_ function notes a closure that
 * repeats its call through __real_, and still draws at once. The record lives in globals, so there
 * is just one: a new PlainSdl replaces what an older one would draw. Textures and renderer are
 * held by pointer and must outlive the last draw.
 */
#include "PlainSdl.h"

#include <chrono>
#include <vector>

#include "host/Sdl.h"

namespace {

std::vector<std::function<void()>> drawn;
int quads = 0;
bool isRecording = false;

template <class Draw>
void note(int count, Draw draw)
{
	quads += count;
	drawn.emplace_back(std::move(draw));
}

/** Fills take the renderer's own colour. */
template <class Fill>
void noteFill(SDL_Renderer* renderer, int count, Fill fill)
{
	SDL_Color colour;
	SDL_BlendMode mode;
	// Read while recording, because by the time of the replay other calls may have changed them.
	SDL_GetRenderDrawColor(renderer, &colour.r, &colour.g, &colour.b, &colour.a);
	SDL_GetRenderDrawBlendMode(renderer, &mode);
	note(count, [=] {
		SDL_SetRenderDrawBlendMode(renderer, mode);
		SDL_SetRenderDrawColor(renderer, colour.r, colour.g, colour.b, colour.a);
		fill();
	});
}

} // namespace

// The linker leads the client's calls here.
extern "C" {
int __real_SDL_RenderCopyF(SDL_Renderer*, SDL_Texture*, const SDL_Rect*, const SDL_FRect*);
int __real_SDL_RenderFillRect(SDL_Renderer*, const SDL_Rect*);
int __real_SDL_RenderFillRects(SDL_Renderer*, const SDL_Rect*, int);
int __real_SDL_RenderSetClipRect(SDL_Renderer*, const SDL_Rect*);
int __real_SDL_RenderDrawLine(SDL_Renderer*, int, int, int, int);

int __wrap_SDL_RenderCopyF(SDL_Renderer* renderer, SDL_Texture* texture, const SDL_Rect* from,
						   const SDL_FRect* to)
{
	if (!isRecording)
		return __real_SDL_RenderCopyF(renderer, texture, from, to);
	SDL_BlendMode mode;
	std::uint8_t opacity;
	SDL_GetTextureBlendMode(texture, &mode);
	SDL_GetTextureAlphaMod(texture, &opacity);
	// The caller's rectangles may be gone by the replay, so their values are kept. A null source
	// means the whole texture, which isWhole remembers.
	note(1, [=, isWhole = !from, from = from ? *from : SDL_Rect{}, to = *to] {
		SDL_SetTextureBlendMode(texture, mode);
		SDL_SetTextureAlphaMod(texture, opacity);
		__real_SDL_RenderCopyF(renderer, texture, isWhole ? nullptr : &from, &to);
	});
	return __real_SDL_RenderCopyF(renderer, texture, from, to);
}

int __wrap_SDL_RenderFillRect(SDL_Renderer* renderer, const SDL_Rect* place)
{
	if (isRecording)
		noteFill(renderer, 1, [=, place = *place] { __real_SDL_RenderFillRect(renderer, &place); });
	return __real_SDL_RenderFillRect(renderer, place);
}

int __wrap_SDL_RenderFillRects(SDL_Renderer* renderer, const SDL_Rect* places, int count)
{
	if (isRecording)
		noteFill(renderer, count, [=, all = std::vector(places, places + count)] {
			__real_SDL_RenderFillRects(renderer, all.data(), count);
		});
	return __real_SDL_RenderFillRects(renderer, places, count);
}

int __wrap_SDL_RenderDrawLine(SDL_Renderer* renderer, int x1, int y1, int x2, int y2)
{
	if (isRecording)
		noteFill(renderer, 1, [=] { __real_SDL_RenderDrawLine(renderer, x1, y1, x2, y2); });
	return __real_SDL_RenderDrawLine(renderer, x1, y1, x2, y2);
}

int __wrap_SDL_RenderSetClipRect(SDL_Renderer* renderer, const SDL_Rect* area)
{
	// Counts as no quad, but has to be replayed in its place, or later drawing would be clipped
	// differently from the client's. Null lifts the clipping.
	if (isRecording)
		note(0, [=, isNone = !area, area = area ? *area : SDL_Rect{}] {
			__real_SDL_RenderSetClipRect(renderer, isNone ? nullptr : &area);
		});
	return __real_SDL_RenderSetClipRect(renderer, area);
}
}

namespace vestarn {

PlainSdl::PlainSdl(const std::function<void()>& work)
{
	drawn.clear();
	::quads = 0;
	isRecording = true;
	work();
	isRecording = false;
}

void PlainSdl::draw() const
{
	for (const auto& each : drawn)
		each();
}

int PlainSdl::quads() const { return ::quads; }

double secondsFor(const std::function<void()>& work)
{
	const auto begin = std::chrono::steady_clock::now();
	work();
	// SDL may only queue the calls; without the flush their cost could fall outside the measured
	// time.
	SDL_RenderFlush(host::renderer);
	return std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count();
}

void compare(benchmark::State& state, const std::function<void()>& client,
			 const std::function<void()>& straight, const char* counter)
{
	double byClient = 0, bySdl = 0;
	for (auto _ : state) {
		const double taken = secondsFor(client);
		bySdl += secondsFor(straight);
		byClient += taken;
		state.SetIterationTime(taken);
	}
	// The ratio of the sums, not the mean of the ratios: client times of 6 and 4 against 5 and 3
	// give 10 / 8 = 1.25.
	state.counters[counter] = byClient / bySdl;
}

void measurePicture(benchmark::State& state, const std::function<void()>& paint)
{
	// Recorded once, before the loop, so paint must draw the same in every iteration for the
	// comparison to hold.
	const PlainSdl plain(paint);
	compare(state, paint, [&] { plain.draw(); });
	state.counters["quads"] = plain.quads();
}

} // namespace vestarn
