/*
 * Sets up one spdlog logger that writes to the console and to a rotating file, and makes it the
 * target of the program's own Log. A line comes in through Log's sink, has its level translated,
 * and then passes the logger's level and that of each output. The console comes first, so that
 * trouble with the file can still be reported there.
 */
#include "host/Log.h"

#include <filesystem>
#include <spdlog/cfg/env.h>
#include <spdlog/sinks/rotating_file_sink.h>
#include <spdlog/sinks/stdout_color_sinks.h>
#include <spdlog/spdlog.h>
#include <sys/stat.h>

#include "core/Log.h"
#include "host/Settings.h"

namespace vestarn::host {

namespace {

// At 1 MiB the file is rotated and one older file stays beside it, so the log takes about 2 MiB of
// disk.
constexpr std::size_t fileSize = 1024 * 1024;
constexpr std::size_t olderFiles = 1;

spdlog::level::level_enum spdlogLevel(Log::Level level)
{
	switch (level) {
	case Log::Level::debug: return spdlog::level::debug;
	case Log::Level::message: return spdlog::level::info;
	case Log::Level::warning: return spdlog::level::warn;
	case Log::Level::error: break;
	}
	return spdlog::level::err;
}

void addFile(spdlog::logger& logger)
{
	const std::string file = dataFolder() + "/vestarn.log";
	std::error_code missing;
	if (std::filesystem::is_symlink(file, missing))
		return logger.warn("no log file: a link has taken its place");
	// Runs at each opening, so a file begun by a rotation gets the owner's rights alone as well.
	spdlog::file_event_handlers forNobodyElse;
	forNobodyElse.after_open = [](const std::string&, std::FILE* opened) {
		fchmod(fileno(opened), S_IRUSR | S_IWUSR);
	};
	try {
		logger.sinks().push_back(std::make_shared<spdlog::sinks::rotating_file_sink_mt>(
			file, fileSize, olderFiles, false, forNobodyElse));
	} catch (const spdlog::spdlog_ex& failure) {
		logger.warn("no log file: {}", failure.what());
	}
}

} // namespace

void startLog()
{
	const auto console = std::make_shared<spdlog::sinks::stderr_color_sink_mt>();
	// This limit is the console's own and holds whatever level the logger gets: lines below a
	// warning reach only the file.
	console->set_level(spdlog::level::warn);
	const auto logger = std::make_shared<spdlog::logger>("vestarn", console);
	Log::setSink([logger](Log::Level level, const std::string& line) {
		logger->log(spdlogLevel(level), spdlog::string_view_t(line));
	});
	addFile(*logger);
	logger->flush_on(spdlog::level::info);
	spdlog::set_default_logger(logger);
	spdlog::cfg::load_env_levels(); // SPDLOG_LEVEL=debug shows everything
	// Read last, since the environment may just have changed the level.
	Log::isDebugOn = logger->should_log(spdlog::level::debug);
}

} // namespace vestarn::host
