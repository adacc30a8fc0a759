#pragma once

#include <concepts>
#include <memory>
#include <typeinfo>
#include <utility>

#include "core/Errors.h"

namespace vestarn {

/**
 * A shared object, or none. Using none throws MissingObject. Two references are equal when they name one
 * object.
 */
template <class T>
class Ref {
public:
	Ref() = default;
	Ref(std::nullptr_t) {}
	explicit Ref(std::shared_ptr<T> object) : object_(std::move(object)) {}

	template <class U>
	requires std::convertible_to<U*, T*> Ref(const Ref<U>& other) : object_(other.shared()) {}

	template <class U>
	requires std::convertible_to<U*, T*> Ref(Ref<U>&& other) : object_(std::move(other).shared()) {}

	T& operator*() const
	{
		if (!object_) [[unlikely]]
			missingObject(typeid(T).name());
		return *object_;
	}
	T* operator->() const { return &**this; }
	T* get() const { return object_.get(); }
	explicit operator bool() const { return object_ != nullptr; }

	/** The same object as one of another kind; none when it isn't one. */
	template <class U>
	Ref<U> as() const
	{
		return Ref<U>(std::dynamic_pointer_cast<U>(object_));
	}

	const std::shared_ptr<T>& shared() const& { return object_; }
	std::shared_ptr<T> shared() && { return std::move(object_); }

	template <class U>
	bool operator==(const Ref<U>& other) const
	{
		return object_ == other.shared();
	}
	bool operator==(std::nullptr_t) const { return !object_; }
	bool operator==(const T* other) const { return object_.get() == other; }

private:
	std::shared_ptr<T> object_;
};

/**
 * A reference that does not keep its object alive: focus, targets, speakers, owners, listeners.
 * `->` holds the object for the length of the expression.
 */
template <class T>
class Weak {
public:
	Weak() = default;
	Weak(std::nullptr_t) {}

	template <class U>
	requires std::convertible_to<U*, T*> Weak(const Ref<U>& object) : object_(object.shared()) {}

	template <class U>
	requires std::convertible_to<U*, T*> Weak(const Weak<U>& other) : object_(other.weak()) {}

	Ref<T> get() const { return Ref<T>(object_.lock()); }
	Ref<T> operator->() const { return get(); }
	explicit operator bool() const { return !object_.expired(); }

	/** Never set, as distinct from an object that is gone. */
	bool isNone() const
	{
		const std::weak_ptr<T> none;
		return !object_.owner_before(none) && !none.owner_before(object_);
	}

	const std::weak_ptr<T>& weak() const { return object_; }

	template <class U>
	bool operator==(const Ref<U>& other) const
	{
		return get() == other;
	}
	bool operator==(const Weak& other) const { return get() == other.get(); }
	bool operator==(const T* other) const { return get() == other; }
	bool operator==(std::nullptr_t) const { return !*this; }

private:
	std::weak_ptr<T> object_;
};

/** Base of every class whose objects hand out references to themselves. */
class Shared : public std::enable_shared_from_this<Shared> {
public:
	virtual ~Shared() = default;
};

/**
 * The object itself, to name it in a command or a back reference. Works from `created()` on, not in a
 * constructor.
 */
template <class T>
Ref<T> self(T* object)
{
	return Ref<T>(std::shared_ptr<T>(object->shared_from_this(), object));
}

/** Makes an object and, once it has its reference, calls its `created()` if it has one. */
template <class T, class... Arguments>
Ref<T> make(Arguments&&... arguments)
{
	Ref<T> object(std::make_shared<T>(std::forward<Arguments>(arguments)...));
	if constexpr (requires { object->created(); })
		object->created();
	return object;
}

} // namespace vestarn
