/*
 * Ties two commands to their handlers in a table that exists before dynamic initialisation.
 */
#include "handler/Messages.h"
#include "handler/Tables.h"
#include "net/Cmd.h"

namespace vestarn {

constinit const MessageTable notLoginTable{
	{Cmd::CLEAR_RMS, forgetTables},
	{Cmd::SEND_SMS, shortMessage},
};

} // namespace vestarn
