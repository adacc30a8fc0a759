#include <benchmark/benchmark.h>

#include "core/Containers.h"
#include "core/Ref.h"

/** One step over a crowded map, with the references that the game uses and with plain pointers. */
namespace vestarn {
namespace {

constexpr int crowd = 300;

/** A small monster: in each step it walks toward its focus and turns at the edges. */
template <class Pointer>
struct Walker : Shared {
	void step()
	{
		if (focus) {
			const auto target = focus.operator->();
			dir = target->x < x ? -1 : 1;
		}
		for (int i = 0; i < 8; i++) {
			x += dir * speed;
			y += (x >> 3) % 3 - 1;
			if (x < 0 || x > 2000)
				dir = -dir;
			frame = (frame + 1) % 12;
		}
	}

	int x = 0, y = 0, dir = 1, speed = 2, frame = 0;
	Pointer focus{};
};

/** A plain pointer that can be asked like the checked ones. */
template <class T>
struct Plain {
	T* operator->() const { return object; }
	explicit operator bool() const { return object; }
	T* object = nullptr;
};

struct CheckedWalker : Walker<Weak<CheckedWalker>> {};
struct PlainWalker : Walker<Plain<PlainWalker>> {};

/** Every third one follows another, as monsters and players do in a fight. */
template <class T, class Follow>
auto crowdOf(Follow follow)
{
	std::vector<Ref<T>> all;
	for (int i = 0; i < crowd; i++) {
		all.push_back(make<T>());
		all.back()->x = i * 37 % 2000;
		if (i % 3 == 2)
			follow(*all.back(), all[i - 1]);
	}
	return all;
}

void stepWithPlainPointers(benchmark::State& state)
{
	const auto owners = crowdOf<PlainWalker>(
		[](PlainWalker& one, const Ref<PlainWalker>& other) { one.focus = {other.get()}; });
	std::vector<PlainWalker*> all;
	for (const auto& each : owners)
		all.push_back(each.get());
	for (auto _ : state)
		for (PlainWalker* each : all)
			each->step();
}

template <class Walk>
void stepWithReferences(benchmark::State& state, Walk walk)
{
	MyVector<Ref<CheckedWalker>> all;
	for (auto& each :
		 crowdOf<CheckedWalker>([](CheckedWalker&one, const Ref<CheckedWalker>&other) { one.focus = other; }))
		all.addElement(each);
	for (auto _ : state)
		walk(all);
}

BENCHMARK(stepWithPlainPointers);
BENCHMARK_CAPTURE(stepWithReferences, snapshot, [](const auto& all) {
	for (const auto& each : all.snapshot())
		each->step();
});
BENCHMARK_CAPTURE(stepWithReferences, index, [](const auto& all) {
	for (int i = 0; i < all.size(); i++)
		all.elementAt(i)->step();
});

} // namespace
} // namespace vestarn
