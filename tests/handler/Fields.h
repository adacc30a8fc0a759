/*
 * Wraps a writer so that a payload can be written as one chain of calls, in wire order, with a
 * list in braces for neighbours of equal type.
 */
#pragma once

#include <initializer_list>
#include <string_view>

#include "net/Message.h"

namespace vestarn::samples {

/** Writes the fields of a message one after the other, by the letters of their types. */
class Fields {
public:
	explicit Fields(myWriter& out) : out_(out) {}

	Fields& b(std::initializer_list<int> values) { return each(values, &myWriter::writeByte); }
	// The braces pick the list overload, which C++ prefers for them, so this does not call itself.
	Fields& b(int value) { return b({value}); }
	Fields& s(std::initializer_list<int> values) { return each(values, &myWriter::writeShort); }
	Fields& s(int value) { return s({value}); }
	Fields& i(std::initializer_list<int> values) { return each(values, &myWriter::writeInt); }
	Fields& i(int value) { return i({value}); }
	Fields& l(std::initializer_list<std::int64_t> values) { return each(values, &myWriter::writeLong); }
	Fields& l(std::int64_t value) { return l({value}); }
	Fields& U(std::string_view text)
	{
		out_.writeUTF(text);
		return *this;
	}

private:
	// Two type parameters, because the lists hold int while the writer may take a narrower type;
	// the conversion happens in the call.
	template <class Value, class Given>
	Fields& each(std::initializer_list<Given> values, void (myWriter::*write)(Value))
	{
		for (const Given value : values)
			(out_.*write)(value);
		return *this;
	}

	// Not owned: the writer must outlive this object.
	myWriter& out_;
};

} // namespace vestarn::samples
