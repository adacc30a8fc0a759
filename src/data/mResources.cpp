/*
 * Holds the client's own texts and refills them when a language is loaded. The .inc lists are
 * included several times under changing TEXT, LIST and TABLE macros: first to define the
 * variables, then to build constant rows that tie each variable to its Vietnamese and English
 * source. loadLanguage walks these rows and copies one of the two sources into the variables.
 */
#include "data/mResources.h"

#include <algorithm>
#include <span>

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

// The rows as plain letters: the compiler makes no code for them.

template <class Target, class Source>
struct Row {
	// A reference, so that the assignment in load reaches the variable itself.
	Target& text;
	Source vietnamese, english;
};

/** A list within a table; what is left of it is empty. */
struct Words {
	// Places after the last word are null pointers, and loaded takes the first of them as the end.
	const char* words[32];
};

using Lines = std::span<const char* const>;
using Lists = std::span<const Words>;

constexpr Row<std::string, const char*> texts[] = {
#define TEXT(name, vietnamese, english) {name, vietnamese, english},
#include "data/texts.inc"
#undef TEXT
};

// The entries of a list stand in brackets, since their commas would part the arguments of the row.
#define ENTRIES(...) __VA_ARGS__

namespace vietnameseRows {
// ENTRIES followed by a list in brackets is a macro call that leaves the bare entries, so ("a",
// "b") ends up as {"a", "b"}.
#define LIST(name, vietnamese, english) constexpr const char* name[] = {ENTRIES vietnamese};
#define TABLE(name, vietnamese, english) constexpr Words name[] = {ENTRIES vietnamese};
#include "data/textlists.inc"
#include "data/texttables.inc"
#undef LIST
#undef TABLE
} // namespace vietnameseRows

namespace englishRows {
#define LIST(name, vietnamese, english) constexpr const char* name[] = {ENTRIES english};
#define TABLE(name, vietnamese, english) constexpr Words name[] = {ENTRIES english};
#include "data/textlists.inc"
#include "data/texttables.inc"
#undef LIST
#undef TABLE
} // namespace englishRows

#define LIST(name, vietnamese, english) {name, vietnameseRows::name, englishRows::name},
// A table's row has the same three parts as a list's, so one macro serves both.
#define TABLE LIST
constexpr Row<Texts, Lines> lists[] = {
#include "data/textlists.inc"
};
constexpr Row<Array<Texts>, Lists> tables[] = {
#include "data/texttables.inc"
};
#undef LIST
#undef TABLE

std::string loaded(const char* text) { return text; }

Texts loaded(Lines lines)
{
	Texts texts(std::ssize(lines));
	std::ranges::copy(lines, texts.begin());
	return texts;
}

Array<Texts> loaded(Lists lists)
{
	Array<Texts> table(std::ssize(lists));
	std::ranges::transform(lists, table.begin(), [](const Words& list) {
		const Lines all(list.words);
		// Two words followed by nulls give a list of two; with all 32 places taken, find returns
		// the end and the whole row is kept.
		return loaded(all.first(std::ranges::find(all, nullptr) - all.begin()));
	});
	return table;
}

// The type of the source picks the overload of loaded, so one loop serves texts, lists and tables.
template <class Rows>
void load(const Rows& rows, bool isVietnamese)
{
	for (const auto& [text, vietnamese, english] : rows)
		text = loaded(isVietnamese ? vietnamese : english);
}

} // namespace

void loadLanguage(int id)
{
	languageID = id;
	LanguageScr::saveLanguageID(id);

	// Any other id takes the English side: Lang_CAM is stored as the language but shows English
	// texts.
	const bool isVietnamese = id == Lang_VI;
	GameMidlet::isWorldver = !isVietnamese;
	load(texts, isVietnamese);
	load(lists, isVietnamese);
	load(tables, isVietnamese);
}

std::string replace(const std::string& str, const std::string& replacement)
{
	return MarroUtil::replace(str, "#", replacement);
}

} // namespace vestarn::mResources
