#pragma once

#include <algorithm>
#include <type_traits>
#include <unordered_map>
#include <utility>
#include <vector>

#include "core/Errors.h"

namespace vestarn {

/**
 * What a list hands out: a shared object lives as long as it is used, also when the list drops it meanwhile.
 */
template <class T>
using Handed = std::conditional_t < requires(const T& item)
{
	item.shared();
}
, T, const T& > ;

/**
 * The growable list of the game. Reading outside gives an empty element, changing outside does nothing: much
 * of the game passes a selected row without testing it first.
 */
template <class T>
class MyVector {
public:
	MyVector() = default;
	MyVector(std::initializer_list<T> items) : items_(items) {}

	void addElement(T item) { items_.push_back(std::move(item)); }

	void insertElementAt(T item, int index)
	{
		if (index < 0 || index > size())
			outOfRange(index, size());
		items_.insert(items_.begin() + index, std::move(item));
	}

	Handed<T> elementAt(int index) const
	{
		static const T none{};
		return has(index) ? items_[index] : none;
	}

	Handed<T> firstElement() const { return existing(0); }
	Handed<T> lastElement() const { return existing(size() - 1); }

	void setElementAt(T item, int index)
	{
		if (has(index))
			items_[index] = std::move(item);
	}

	void removeElementAt(int index)
	{
		if (has(index))
			items_.erase(items_.begin() + index);
	}

	/** Removes the first one only. */
	template <class U>
	void removeElement(const U& item)
	{
		removeElementAt(indexOf(item));
	}

	void removeAllElements() { items_.clear(); }

	template <class U>
	int indexOf(const U& item) const
	{
		const auto found = std::ranges::find_if(items_, [&](const T& each) { return each == item; });
		return found == items_.end() ? -1 : static_cast<int>(found - items_.begin());
	}

	template <class U>
	bool contains(const U& item) const
	{
		return indexOf(item) >= 0;
	}

	int size() const { return static_cast<int>(items_.size()); }
	bool isEmpty() const { return items_.empty(); }
	bool has(int index) const { return index >= 0 && index < size(); }

	/** To walk over while the list itself may change. */
	std::vector<T> snapshot() const { return items_; }

	auto begin() const { return items_.begin(); }
	auto end() const { return items_.end(); }

	template <class Order>
	void sort(Order order)
	{
		std::ranges::stable_sort(items_, order);
	}

private:
	const T& existing(int index) const
	{
		if (!has(index))
			outOfRange(index, size());
		return items_[index];
	}

	std::vector<T> items_;
};

/** A table by key; a missing key reads as an empty value. */
template <class Key, class Value>
class mHashtable {
public:
	void put(const Key& key, Value value) { items_.insert_or_assign(key, std::move(value)); }

	Handed<Value> get(const Key& key) const
	{
		static const Value none{};
		const auto found = items_.find(key);
		return found == items_.end() ? none : found->second;
	}

	bool contains(const Key& key) const { return items_.contains(key); }
	void remove(const Key& key) { items_.erase(key); }
	void clear() { items_.clear(); }
	int size() const { return static_cast<int>(items_.size()); }

	template <class Test>
	void removeIf(Test test)
	{
		std::erase_if(items_, [&](const auto& item) { return test(item.first, item.second); });
	}

	auto begin() const { return items_.begin(); }
	auto end() const { return items_.end(); }

private:
	std::unordered_map<Key, Value> items_;
};

} // namespace vestarn
