#pragma once

#include <algorithm>
#include <cstdint>
#include <initializer_list>
#include <memory>
#include <span>
#include <utility>

#include "core/Errors.h"

namespace vestarn {

/**
 * A row of fixed length with a checked index. A value: copies are separate. An array may also be missing,
 * which is not the same as empty; using a missing one throws. `Array<int>(5)` has five zeros, `Array<int>{5}`
 * one five.
 */
template <class T>
class Array {
public:
	Array() = default;
	explicit Array(std::int64_t length) : length_(static_cast<int>(checked(length))), items_(new T[length_]())
	{}
	Array(std::initializer_list<T> items) : Array(std::span(items.begin(), items.size())) {}
	explicit Array(std::span<const T> items) : Array(static_cast<std::int64_t>(items.size()))
	{
		std::ranges::copy(items, begin());
	}
	Array(const Array& other) : Array()
	{
		if (other)
			*this = Array(std::span<const T>(other));
	}
	Array(Array&& other) noexcept : length_(std::exchange(other.length_, 0)), items_(std::move(other.items_))
	{}
	Array& operator=(Array other) noexcept
	{
		std::swap(length_, other.length_);
		std::swap(items_, other.items_);
		return *this;
	}

	T& operator[](std::int64_t index)
	{
		check(index);
		return items_[index];
	}
	const T& operator[](std::int64_t index) const
	{
		check(index);
		return items_[index];
	}

	int length() const
	{
		if (!items_) [[unlikely]]
			missingObject("array");
		return length_;
	}

	/** False when the array is missing. */
	explicit operator bool() const { return items_ != nullptr; }
	bool has(std::int64_t index) const { return index >= 0 && index < length_; }

	T* begin() { return items_.get(); }
	T* end() { return items_.get() + length_; }
	const T* begin() const { return items_.get(); }
	const T* end() const { return items_.get() + length_; }
	operator std::span<const T>() const { return {items_.get(), static_cast<std::size_t>(length_)}; }

	void fill(const T& value) { std::ranges::fill(*this, value); }

	bool operator==(const Array& other) const
	{
		return !items_ == !other.items_ && std::ranges::equal(*this, other);
	}

private:
	static std::int64_t checked(std::int64_t length)
	{
		if (length < 0 || length > INT32_MAX)
			outOfRange(length, INT32_MAX);
		return length;
	}
	void check(std::int64_t index) const
	{
		if (static_cast<std::uint64_t>(index) >= static_cast<std::uint64_t>(length_)) [[unlikely]]
			outOfRange(index, length_);
	}

	int length_ = 0;
	std::unique_ptr<T[]> items_;
};

/** Raw bytes of a message, a record, a picture. */
using Bytes = Array<std::uint8_t>;

} // namespace vestarn
