#pragma once

#include <functional>
#include <string>

#include "data/mResources.h"
#include "front/TField.h"

/** Questions that the player answers by typing. */
namespace vestarn::Questions {

/** What is to be filled in. */
struct Blank {
	std::string title{}; // beside it, where there are two
	int kind = TField::INPUT_TYPE_ANY;
	int limit = 500; // letters
};

/** One field; its text may be empty. The box is closed before `take` gets it. */
void ask(const std::string& question, const Blank& blank, std::function<void(const std::string&)> take,
		 const std::string& button = mResources::ACCEPT);

/** Two fields. */
void askTwo(const std::string& question, const Blank& first, const Blank& second,
			std::function<void(const std::string&, const std::string&)> take,
			const std::string& button = mResources::ACCEPT);

} // namespace vestarn::Questions
