/*
 * Opens a record from given bytes or from a named resource, and throws `MissingResource` with the
 * name when the host has no such data.
 */
#include "net/DataStream.h"

#include "core/Errors.h"
#include "host/Resources.h"

namespace vestarn {

namespace {

Bytes existingResource(const std::string& name)
{
	Bytes data = host::readResource(name);
	if (!data)
		throw MissingResource("missing resource: " + name);
	return data;
}

} // namespace

DataInputStream::DataInputStream(Bytes data) : r_(std::move(data)) {}
DataInputStream::DataInputStream(const std::string& filename) : r_(existingResource(filename)) {}

} // namespace vestarn
