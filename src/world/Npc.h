#pragma once

#include "chars/Char.h"
#include "data/WorldRecords.h"

namespace vestarn {

class Npc : public Char {
public:
	enum Id {
		BINH_KHI,
		PHONG_CU,
		TRANG_SUC,
		DUOC_PHAM,
		TAP_HOA,
		THU_KHO,
		DA_LUYEN,
		XA_PHU_LANG,
		XA_PHU_TRUONG,
		CHU_NHIEM_HOA,
		CHU_NHIEM_THUY,
		CHU_NHIEM_GIO,
		TRUONG_LANG_TONE,
		KHU_VUC,
		GIAO_THU_1,
		GIAO_THU_2,
		GIAO_THU_3,
		CHAU_BA_REI,
		TRUONG_LANG_CHAI,
		TRUONG_LANG_KOJIN,
		TRUONG_LANG_CHAKUMI,
		TRUONG_LANG_ECHIGO,
		TRUONG_LANG_SANZU,
		TRUONG_LANG_OSHIN,
		TIEN_TRANG,
		DAU_TRUONG,
		THUONG_NHAN,
		TRU_CO_QUAN,
		KY_TRAN
	};

	/** An unknown one is hidden and has no template; it keeps its place in the list, which is its id. */
	Npc(int npcId, int status, int cx, int cy, int templateId);

	void update() override;
	void paint(mGraphics& g) override;
	void advance() override;
	void hide();

	/** It has a quest, or waits for the end of one. */
	bool hasQuestMark() const;

	/** No NPC shows a quest mark any more. */
	static void clearEffTask();

	static inline Array<Ref<NpcTemplate>> arrNpcTemplate;

	Ref<NpcTemplate> template_; // none for an unknown one
	int npcId;
	bool isFocus = true;
	int sys = 0;

private:
	void paintQuestMark(mGraphics& g) const;
	void paintLabel(mGraphics& g, bool hasFocus) const;
};

} // namespace vestarn
