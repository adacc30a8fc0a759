#pragma once

#include <cstdint>
#include <string>

#include "core/Containers.h"
#include "core/Ref.h"
#include "data/ItemRecords.h"

namespace vestarn {

class Image;
struct EffectCharPaint;

/** One bonus of an item. */
struct ItemOption {
	ItemOption() = default;
	ItemOption(int optionTemplateId, int param);

	std::string getOptionString() const;

	/** With the range in which the server draws the value. */
	std::string getOptionShopString() const;

	int param = 0;
	std::int8_t active = 0; // 1 when it is in effect on the worn item
	Ref<ItemOptionTemplate> optionTemplate;
};

/** One item in a bag, a box, a shop or a slot of the workbench. */
class Item : public Shared {
public:
	enum Type {
		TYPE_BODY_MIN = 0,
		TYPE_BODY_MAX = 15,
		TYPE_NON = 0,
		TYPE_VUKHI,
		TYPE_AO,
		TYPE_LIEN,
		TYPE_GANGTAY,
		TYPE_NHAN,
		TYPE_QUAN,
		TYPE_NGOCBOI,
		TYPE_GIAY,
		TYPE_PHU,
		TYPE_THUNUOI,
		TYPE_MATNA,
		TYPE_AOCHOANG,
		TYPE_BAOTAY,
		TYPE_UNKNOW2,
		TYPE_BIKIP,
		TYPE_HP,
		TYPE_MP,
		TYPE_EAT,
		TYPE_MONEY,
		TYPE_TUI_TIEN,
		TYPE_MEAT,
		TYPE_DRAGONBALL,
		TYPE_TASK_SAVE,
		TYPE_TASK_WAIT,
		TYPE_TASK,
		TYPE_CRYSTAL,
		TYPE_ORDER,
		TYPE_PROTECT,
		TYPE_MON0,
		TYPE_MON1,
		TYPE_MON2,
		TYPE_MON3,
		TYPE_MON4,
		TYPE_NGOCKHAM
	};

	/** The containers and panels that hold items. */
	enum Ui {
		UI_WEAPON = 2,
		UI_BAG,
		UI_BOX,
		UI_BODY,
		UI_STACK,
		UI_STACK_LOCK,
		UI_GROCERY,
		UI_GROCERY_LOCK,
		UI_UPGRADE,
		UI_UPPEARL,
		UI_UPPEARL_LOCK,
		UI_SPLIT,
		UI_STORE,
		UI_BOOK,
		UI_LIEN,
		UI_NHAN,
		UI_NGOCBOI,
		UI_PHU,
		UI_NONNAM,
		UI_NONNU,
		UI_AONAM,
		UI_AONU,
		UI_GANGTAYNAM,
		UI_GANGTAYNU,
		UI_QUANNAM,
		UI_QUANNU,
		UI_GIAYNAM,
		UI_GIAYNU,
		UI_TRADE,
		UI_UPGRADE_GOLD,
		UI_FASHION,
		UI_CONVERT,
		UI_CLANSHOP,
		UI_ELITES,
		UI_AUCTION_SALE,
		UI_AUCTION_BUY,
		UI_LUCKY_SPIN,
		UI_CLAN,
		UI_AUTO,
		UI_MON,
		UI_NAP_GOOGLE,
		UI_LUYEN_THACH,
		UI_TINH_LUYEN_AO,
		UI_TINH_LUYEN_THU,
		UI_LUYEN_NGOC,
		UI_KHAM_NGOC,
		UI_GIAO_DO,
		UI_GOT_NGOC,
		UI_THAO_NGOC,
		UI_SHOP_ONLINE
	};

	bool isTypeBody() const;
	bool isTypeNgocKham() const;
	bool isTypeMounts() const;
	bool isTypeClothe() const;
	bool isTypeAdorn() const;
	bool isTypeWeapon() const;
	bool isTypeCrystal() const;
	bool isTypeUIMe() const;
	bool isTypeUIShopView() const;
	bool isTypeUIShop() const;
	bool isTypeUIClanShop() const;
	bool isTypeUIShopLock() const;
	bool isTypeUIClan() const;

	bool isUpMax() const;
	int getUpMax() const;

	Ref<Item> clone() const;

	/** The item as it would be at another upgrade level. */
	Ref<Item> viewNext(int up) const;

	/** With its level. */
	std::string fullName() const;
	std::string getLockString() const;
	std::string getUpgradeString() const;
	std::string getExpiresString() const;
	std::string getExpiresShopString() const;
	void clearExpire();

	// What one crystal adds to the chance of an upgrade to a level.
	int getPercentUpgradeDoLeft(int upgrade) const;
	int getPercentUpgradeVuKhi(int upgrade) const;

	Ref<ItemTemplate> template_;
	MyVector<Ref<ItemOption>> options;
	int itemId = 0, indexUI = 0, quantity = 1;
	std::int64_t expires = 0;
	std::int64_t askedAt = 0; // when the server was last asked for its details
	bool isExpires = false;
	bool isLock = false;
	int sys = 0;
	int upgrade = 0;
	int buyCoin = 0, buyCoinLock = 0, buyGold = 0, saleCoinLock = 0;
	int typeUI = 0;

	// How the equipment page shows it.
	Ref<EffectCharPaint> eff;
	int indexEff = 0;
	Ref<Image> img;
};

/** An item offered on a sale stand. */
struct ItemStands {
	Ref<Item> item;
	int price = 0;
	int timeEnd = 0, timeStart = 0;
	std::string seller;
};

} // namespace vestarn
