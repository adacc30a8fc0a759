#pragma once

#include "autoplay/Auto.h"

namespace vestarn {

/** Massacre: stays where it was started and kills monsters of one kind, or all. */
class TanSat : public Auto {
public:
	/** -1: any kind, any monster. */
	TanSat(int templateId, int mobId);

	void Run(Script& script) override;
	std::string ToString() const override;

	const int templateId, mobId;
};

} // namespace vestarn
