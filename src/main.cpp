/*
 * Starts the program from its command line, runs the host turn by turn until a turn returns false,
 * and then closes it.
 */
#include "shell/Main.h"
#include "core/Errors.h"
#include "core/Log.h"
#include "host/Device.h"
#include "host/Host.h"
#include "host/Log.h"
#include "host/Secrets.h"
#include "host/Settings.h"

int main(int count, char** words)
{
	using namespace vestarn;

	const auto wanted = host::readSettings(count, words);
	if (!wanted)
		return host::settingsExitCode();
	host::settings() = *wanted;
	host::keepCommandLine(count, words);
	host::secrets::leaveNoCoreImage();
	// Comes before the `try`, whose handler writes a failure to the log.
	host::startLog();
	try {
		host::open(Main::client(), Main::window());
	} catch (const Failure& failure) {
		Log::error(failure.what());
		return 1;
	}
	while (host::turn()) {
	}
	host::close();
}
