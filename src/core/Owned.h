#pragma once

#include <memory>
#include <utility>

namespace vestarn {

/**
 * A part of an object whose header only names its class. It is made with the object, is never missing, and
 * can't be changed through a constant one.
 */
template <class T>
class Owned {
public:
	Owned() : part_(std::make_shared<T>()) {}

	/** What holds it is replaced whole, and the part stays the same object with new contents. */
	Owned& operator=(Owned&& other)
	{
		*part_ = std::move(*other.part_);
		return *this;
	}

	T& operator*() { return *part_; }
	const T& operator*() const { return *part_; }
	T* operator->() { return part_.get(); }
	const T* operator->() const { return part_.get(); }

private:
	const std::shared_ptr<T> part_; // a unique one would ask for the class wherever the object is named
};

} // namespace vestarn
