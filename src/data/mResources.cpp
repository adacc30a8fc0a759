#include "data/mResources.h"

#include "front/LanguageScr.h"
#include "shell/GameMidlet.h"
#include "shell/MarroUtil.h"

namespace vestarn::mResources {

int languageID = Lang_VI;

#define TEXT(name, vietnamese, english) std::string name;
#define LIST(name, vietnamese, english) Texts name;
#define TABLE(name, vietnamese, english) Array<Texts> name;
#include "data/textlists.inc"
#include "data/texts.inc"
#include "data/texttables.inc"
#undef TEXT
#undef LIST
#undef TABLE

namespace {

struct Row {
	std::string& text;
	const char* vietnamese;
	const char* english;
};

constexpr Row rows[] = {
#define TEXT(name, vietnamese, english) {name, vietnamese, english},
#include "data/texts.inc"
#undef TEXT
};

void loadTexts(bool isVietnamese)
{
	for (const Row& row : rows)
		row.text = isVietnamese ? row.vietnamese : row.english;
}

// The entries of a list stand in brackets, since their commas would part the arguments of the row.
#define ENTRIES(...) __VA_ARGS__

void loadLists(bool isVietnamese)
{
#define LIST(name, vietnamese, english)                                                                      \
	name = isVietnamese ? Texts{ENTRIES vietnamese} : Texts{ENTRIES english};
#include "data/textlists.inc"
#undef LIST
}

void loadTables(bool isVietnamese)
{
#define TABLE(name, vietnamese, english)                                                                     \
	name = isVietnamese ? Array<Texts>{ENTRIES vietnamese} : Array<Texts>{ENTRIES english};
#include "data/texttables.inc"
#undef TABLE
}

} // namespace

void loadLanguage(int id)
{
	languageID = id;
	LanguageScr::saveLanguageID(id);

	const bool isVietnamese = id == Lang_VI;
	GameMidlet::isWorldver = !isVietnamese;
	loadTexts(isVietnamese);
	loadLists(isVietnamese);
	loadTables(isVietnamese);
}

std::string replace(const std::string& str, const std::string& replacement)
{
	return MarroUtil::replace(str, "#", replacement);
}

} // namespace vestarn::mResources
