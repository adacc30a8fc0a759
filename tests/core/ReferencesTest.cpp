/*
 * Pins down what handles and containers do at their edges: a Ref or Weak that names nothing, an
 * object let go during its own call, an array that is missing rather than empty, and indexes
 * outside a vector. Animal::alive counts living objects across the tests, so a test that expects
 * an exact count needs those of earlier tests to be gone.
 */
#include <gtest/gtest.h>

#include "core/Array.h"
#include "core/Containers.h"
#include "core/Guard.h"
#include "core/Owned.h"
#include "core/Ref.h"

namespace vestarn {
namespace {

struct Animal : Shared {
	~Animal() override { alive--; }
	// No test calls this, yet dog->itself names dog right after make, so make has to run it once
	// the object can be shared.
	void created() { itself = self(this); }
	void leave(MyVector<Ref<Animal>>& herd)
	{
		herd.removeElementAt(0);
		legs = 3; // still there, though the herd has let it go
	}

	int legs = 4;
	// Weak, because a Ref to itself would keep the object alive for ever.
	Weak<Animal> itself;
	static inline int alive = 0;
	// The initializer does the counting: it runs for each Animal constructed, a Dog's base
	// included, and pairs with the destructor.
	const int counted = alive++;
};

struct Dog : Animal {};
struct Stone {};

TEST(Ref, NoneThrowsWithTheNameOfItsKind)
{
	const Ref<Animal> none;
	try {
		none->legs = 1;
		FAIL();
	} catch (const MissingObject& failure) {
		// The text holds the full type name, so moving or renaming Animal changes it.
		EXPECT_STREQ(failure.what(), "missing object: vestarn::(anonymous namespace)::Animal");
	}
	EXPECT_THROW(*none, MissingObject);
	EXPECT_THROW(Weak<Animal>()->legs++, MissingObject);
}

TEST(Ref, NamesOneObjectWhateverItsKind)
{
	const auto dog = make<Dog>();
	const Ref<Animal> animal = dog;
	EXPECT_EQ(animal, dog);
	EXPECT_EQ(animal.as<Dog>(), dog);
	EXPECT_FALSE(make<Animal>().as<Dog>());
	EXPECT_EQ(dog->itself, dog);
	EXPECT_NE(make<Dog>(), dog);
	EXPECT_TRUE(Ref<Dog>() == nullptr);
}

TEST(Weak, TellsAnObjectThatIsGoneFromNone)
{
	Weak<Animal> focus;
	EXPECT_TRUE(focus.isNone());
	{
		const auto dog = make<Dog>();
		focus = dog;
		EXPECT_FALSE(focus.isNone());
		EXPECT_TRUE(focus);
	}
	EXPECT_EQ(Animal::alive, 0);
	EXPECT_FALSE(focus);
	// Still not none: a Weak whose object has died tests false and equals nullptr, but remembers
	// that it once named something until nullptr is assigned.
	EXPECT_FALSE(focus.isNone());
	EXPECT_TRUE(focus == nullptr);
	EXPECT_THROW(focus->legs++, MissingObject);
	focus = nullptr;
	EXPECT_TRUE(focus.isNone());
}

TEST(Owned, IsRenewedWithWhatHoldsIt)
{
	struct Life {
		Owned<std::string> deeds;
	};
	Life life, other;
	std::string& deeds = *life.deeds;
	deeds = "struck";
	EXPECT_TRUE(other.deeds->empty());
	// The assignment renews the string in place, so the reference taken earlier stays valid and
	// now reads empty.
	life = {};
	EXPECT_EQ(deeds, "");
	EXPECT_EQ(&deeds, &*life.deeds);
}

TEST(Array, ThrowsOutsideAndWhenMissing)
{
	Array<int> row(3);
	EXPECT_EQ(row, (Array<int>{0, 0, 0}));
	// 1 << 32 would turn into the valid index 0 if it were narrowed to 32 bits before the check.
	for (const std::int64_t wrong : {std::int64_t{-1}, std::int64_t{3}, INT64_MIN, std::int64_t{1} << 32})
		EXPECT_THROW(row[wrong], OutOfRange) << wrong;
	EXPECT_THROW(Array<int>(-1), OutOfRange);

	const Array<int> missing, empty(0);
	EXPECT_FALSE(missing);
	EXPECT_TRUE(empty);
	EXPECT_NE(missing, empty);
	EXPECT_THROW(missing.length(), MissingObject);
	EXPECT_THROW(missing[0], OutOfRange);
	EXPECT_FALSE(Array<int>(missing)) << "a copy of a missing one";

	Array<int> copy = row;
	copy[0] = 1;
	EXPECT_EQ(row[0], 0);
	const Array<int> moved = std::move(copy);
	EXPECT_FALSE(copy);
	EXPECT_EQ(moved, (Array<int>{1, 0, 0}));
}

TEST(MyVector, ForgivesAtItsEdges)
{
	MyVector<std::string> list{"a", "b", "a"};
	// Reading outside gives an empty string, and setting or removing there does nothing; inserting
	// is stricter and accepts 0 up to the size, where it appends.
	for (const int outside : {-1, 3}) {
		EXPECT_EQ(list.elementAt(outside), "");
		list.setElementAt("x", outside);
		list.removeElementAt(outside);
	}
	EXPECT_EQ(list.size(), 3);
	EXPECT_THROW(list.insertElementAt("x", -1), OutOfRange);
	EXPECT_THROW(list.insertElementAt("x", 4), OutOfRange);
	list.insertElementAt("end", 3);
	EXPECT_EQ(list.lastElement(), "end");

	EXPECT_EQ(list.indexOf("a"), 0);
	list.removeElement("a");
	list.removeElement("never there");
	EXPECT_EQ(list.snapshot(), (std::vector<std::string>{"b", "a", "end"}));

	list.removeAllElements();
	EXPECT_THROW(list.firstElement(), OutOfRange);
	EXPECT_THROW(list.lastElement(), OutOfRange);
}

TEST(MyVector, ObjectsMayLeaveDuringTheirOwnCall)
{
	// Two departures leave the empty slot and the last Dog, hence one alive.
	MyVector<Ref<Animal>> herd{make<Dog>(), make<Animal>(), nullptr, make<Dog>()};
	herd.elementAt(0)->leave(herd);
	herd.firstElement()->leave(herd);
	EXPECT_EQ(Animal::alive, 1);

	int met = 0;
	herd.insertElementAt(make<Dog>(), 0);
	// The herd is now Dog, none, Dog. The empty slot is skipped, and the second Dog is still met
	// although the first call emptied the herd and threw.
	guardEach("herd", herd, [&](Animal& each) {
		met++;
		herd.removeAllElements();
		each.legs++;
		throw Failure("a bad one");
	});
	EXPECT_EQ(met, 2) << "none of them stops the others";
	EXPECT_EQ(Animal::alive, 0);
}

TEST(mHashtable, PutReplaces)
{
	mHashtable<std::string, int> table;
	table.put("a", 1);
	table.put("a", 2);
	table.remove("b");
	EXPECT_EQ(table.size(), 1);
	EXPECT_EQ(table.get("a"), 2);
	EXPECT_EQ(table.get("b"), 0);
}

} // namespace
} // namespace vestarn
