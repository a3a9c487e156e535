/*
 * Looks at strengthening, rune making and the windows that work on many things at once. The
 * fixture puts stones and gold in the bag, and the tests add the things they need under ids from
 * 901 on. Where the outcome would depend on chance, it is fixed: effects are played with a given
 * result, or the server's answer to a message is replaced by one that covers the different cases.
 * Such an answer must be in place before the window sends its message.
 */
#include "client/inventory/bag/CharacterWindow.h"
#include "client/ui/windows/Window.h"
#include "client/upgrade/batches/ItemMultiIdentifyResultWindow.h"
#include "client/upgrade/batches/ItemMultiStrengthenResultWindow.h"
#include "client/upgrade/batches/ItemTotalWorkWindow.h"
#include "client/upgrade/runes/RuneCreateWindow.h"
#include "client/upgrade/strengthening/ItemStrengthenResultEff.h"
#include "client/upgrade/strengthening/ItemStrengthenWindow.h"
#include "data/items/ItemSlotType.h"
#include "messages/growth/IdentifyItem.h"
#include "messages/growth/StrengthenItem.h"
#include "server/GameServer.h"
#include "tests/screen/PlayedScreen.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

using EngineHelper::setActive;

class Upgrades : public PlayedScreen {
protected:
    Upgrades() : PlayedScreen("WolfMeadow") {}

    void prepare() override {
        for (const char* each : {"StrengthenStone_Weapon_01", "FineWhetstone", "GuardianStone",
                                 "RuneStone_Might", "RuneStone_Life", "SmallHealingPotion"}) {
            addMaterial(each, 12);
        }
        mine().team.gold = 1234567;
    }
};

TEST_F(Upgrades, StrengthenASword) {
    const auto sword = mine().inventory.getEquipItem(ItemSlotType::Equip_Weapon);
    // One below the 15 that is written into the damage effect further down.
    sword->strengthen = 14;
    WindowManager::open<CharacterWindow>()->showItemDetail(sword);
    auto* const smith = WindowManager::open<ItemStrengthenWindow>(false, sword);
    look("strengthen-empty");
    smith->selectGrid->setSelectItem(itemType("FineWhetstone"));
    smith->guardGrid->setSelectItem(itemType("GuardianStone"));
    look("strengthen");
    // The damaged state is switched on by hand for one look and off again afterwards, so that it
    // does not remain behind the result effects.
    setActive(smith->damagedEff, true);
    setActive(smith->btnDamaged, true);
    GUIHelper::setFormat(smith->damagedEff, 15);
    look("strengthen-damaged");
    setActive(smith->damagedEff, false);
    setActive(smith->btnDamaged, false);
    auto* const result = WindowManager::open<ItemStrengthenResultEff>();
    // The effect is given its result and plays without any strengthening. The sword itself stays
    // at 14, so the next call can show it destroyed.
    result->Play(ItemStrengthenResult::Success, 13, sword, itemType("FineWhetstone"));
    play.client.wait(3);
    look("strengthen-success");
    result->Play(ItemStrengthenResult::Destroyed, 14, sword, itemType("FineWhetstone"));
    play.client.wait(3);
    look("strengthen-destroyed");
}

TEST_F(Upgrades, MakeRunes) {
    auto* const runes = WindowManager::open<RuneCreateWindow>();
    look("runes-empty");
    runes->onSelected(mine().inventory.findMaterial(itemNumber("RuneStone_Might")));
    look("runes");
}

TEST_F(Upgrades, WorkOnManyThings) {
    const char* const things[] = {"WornSword_C",  "WornBow_B",  "WornStaff_A",
                                  "FineShield_C", "CopperRing", "WornPlateCoat"};
    // Thirty things, varied by the remainders of their ids. Thing 901 is a WornBow_B with
    // strengthen 1 and tier 1; 924 is a WornSword_C with both at 0. As 6 is a multiple of 3,
    // things of one kind share the same tier. The last ten, 921 to 930, are unidentified, which
    // leaves work for identifying.
    for (uint64_t id = 901; id <= 930; ++id) {
        const auto item = addItem(things[id % 6], id);
        item->strengthen = id % 4;
        item->tier = id % 3;
        if (id > 920) item->SetFlag(ItemFlag::Unidentified);
    }
    // Together with the fixture's materials these must leave a stone to choose on every page,
    // because the loop below takes the first one without checking.
    for (const char* each : {"StrengthenStone_Cloth_01", "StrengthenStone_Acc_01", "Ticket_Identify_normal",
                             "ReidentifyStone", "RegradeStone", "SlotTicket"}) {
        addMaterial(each, 25);
    }
    for (const ItemTotalWorkType page : EnumUtil<ItemTotalWorkType>::GetValues()) {
        auto* const hub = WindowManager::open<ItemTotalWorkWindow>(false, {}, page);
        const std::string name = "batch-" + toText(page);
        // This page alone is also looked at before anything is chosen, so the look has to come
        // ahead of the selection.
        if (page == ItemTotalWorkType::MultiStrengthen) look("batch-empty");
        // The cast is not checked while running, so every page of the hub must be an
        // ItemBatchWindow.
        auto* const shown = static_cast<ItemBatchWindow*>(hub->getOpened());
        const auto stones = shown->stoneGrid->listGrid->Objs();
        // The stone comes first and the automatic selection second, with two frames between them
        // for the choice to reach the list of things.
        shown->stoneGrid->setSelectItem(stones.front()->get<ItemIconWidget>()->itemType());
        play.client.frames(2);
        shown->OnAutoSelect();
        look(name.c_str());
    }
}

TEST_F(Upgrades, StrengthenManyThings) {
    std::vector<std::shared_ptr<ItemSchema>> swords;
    for (uint64_t id = 901; id <= 909; ++id) swords.push_back(addItem("WornSword_B", id));
    for (const auto& each : swords) each->strengthen = 14;
    // Eight swords stay at 14 and the last is at 15, so with 16 as the goal they do not all have
    // the same way to go.
    swords.back()->strengthen = 15;
    ItemMultiStrengthenResultWindow::ShowWnd(swords, itemType("FineWhetstone"), 16);
    look("batch-steps");
    // Answers in place of the server with results that go round in turn. Nine swords get the
    // values 0 to 4 and then 0 to 3, so each of the five values is seen at least once whatever
    // chance would have brought.
    play.game.server.wire.answer<NetMsg::StrengthenItemMulti>([](const NetMsg::StrengthenItemMulti& ask) {
        auto reply = std::make_shared<NetMsg::StrengthenItemMulti::Result>(&ask);
        int32_t result = 0;
        for (const uint64_t id : *ask.itemIds) {
            auto& each = *reply->results.edit().emplace_back(
                std::make_shared<NetMsg::StrengthenItemMulti::ResultElem>());
            each.itemId = id;
            each.result = ItemStrengthenResult{result++ % 5};
        }
        return reply;
    });
    play.client.click(WindowManager::get<ItemMultiStrengthenResultWindow>(false)->Btn_Confirm);
    look("batch-stepped");
}

TEST_F(Upgrades, IdentifyManyThings) {
    std::vector<std::shared_ptr<ItemSchema>> rings;
    for (uint64_t id = 901; id <= 907; ++id) {
        // Odd ids become rings and even ones shields, so the list holds four rings and three
        // shields in spite of its name.
        rings.push_back(addItem(id % 2 ? "CopperRing" : "WornShield_B", id));
        rings.back()->SetFlag(ItemFlag::Unidentified);
    }
    // The answer refers to the local list, so it must not be called after the test has ended. It
    // is set before the window opens, because the identifying follows without a further click.
    play.game.server.wire.answer<NetMsg::IdentifyItem>([&](const NetMsg::IdentifyItem& ask) {
        auto reply = std::make_shared<NetMsg::IdentifyItem::Result>(&ask);
        for (const auto& each : rings) {
            // The reply holds copies. Clearing the flag on the originals would make them
            // identified in the bag before the answer arrives.
            reply->result.edit().push_back(std::make_shared<ItemSchema>(*each));
            reply->result->back()->UnsetFlag(ItemFlag::Unidentified);
            // Spreads the tiers by id: 901 gets 1, 904 gets 4 and 905 gets 0.
            reply->result->back()->tier = each->Id % 5;
        }
        return reply;
    });
    ItemMultiIdentifyResultWindow::ShowWnd(rings, false);
    // The first look catches the window while it is still at work, the second comes after the
    // wait, when the results are there.
    look("batch-identifying");
    play.client.wait(1);
    look("batch-identified");
}

} // namespace
} // namespace game
