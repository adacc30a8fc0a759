/*
 * Makes a temporary folder with a unique name, points the data and resource settings into it and
 * removes it with all its content at the end. The settings are global, so the Folder made last
 * decides them.
 */
#pragma once

#include <filesystem>
#include <fstream>
#include <string>
#include <unistd.h>

#include "host/Settings.h"

/** A data folder and a resource folder for one test, gone after it. */
struct Folder {
	Folder()
	{
		std::string name = std::filesystem::temp_directory_path() / "vestarn-XXXXXX";
		/* mkdtemp writes the final name over the X's, so it needs a string that may be changed. */
		path = mkdtemp(name.data());
		vestarn::host::settings().data = path / "data";
		vestarn::host::settings().resources = path / "res";
	}
	~Folder() { std::filesystem::remove_all(path); }

	std::filesystem::path write(const std::string& name, const std::string& content) const
	{
		const auto file = path / name;
		std::filesystem::create_directories(file.parent_path());
		std::ofstream(file, std::ios::binary) << content;
		return file;
	}

	std::string read(const std::string& name) const
	{
		/* A file that can't be opened reads as an empty text. */
		std::ifstream in(path / name, std::ios::binary);
		return {std::istreambuf_iterator<char>(in), {}};
	}

	std::filesystem::path path;
};
