#pragma once

#include <gtest/gtest.h>

#include "client/app/modules/ModuleManager.h"
#include "client/field/npcs/FieldNpcs.h"
#include "client/field/npcs/FieldSettingNpc.h"
#include "client/field/npcs/LobbyNpc.h"
#include "client/store/StoreLockManager.h"
#include "client/store/cells/StoreListItem.h"
#include "client/ui/windows/Window.h"
#include "data/texts/DialogTable.h"
#include "tests/support/BothSides.h"
#include "tests/support/PlayedField.h"
#include "tests/support/TestItems.h"
#include "tests/support/TestTexts.h"

namespace game {

// A player in the village, who taps whom he wants to talk to.
class TraderVisit : public testing::Test {
protected:
    TraderVisit() {
        play.client.canvas()->add<Component>()->start(ModuleManager::AddModule<StoreLockManager>());
        TestTexts::load<DialogTable>();
    }

    // Opens his window, which the scene has for his point; null when he does not.
    template <class Window>
    Window* visit(const std::string& id, const char* words) {
        LobbyNpc* const npc = play.world().npcs().findNpc(id);
        if (!npc) return nullptr;
        npc->setting->shopDialogId = words; // as the village's scene has it
        npc->onClick();
        play.client.until([] { return WindowManager::isOpened<Window>(); }, 30);
        rest();
        return WindowManager::isOpened<Window>() ? WindowManager::get<Window>(false) : nullptr;
    }
    void rest(float seconds = 0.6f) { play.client.wait(seconds); }
    void click(Component* control) {
        Toast::SkipToast();
        play.client.click(control);
        rest();
    }
    // Taps one of the goods; null when they are not there.
    static StoreListItem* tile(const SmartGrid& grid, std::string_view id) {
        for (SceneObject* const each : grid.Objs()) {
            auto* const cell = each->activeSelf() ? each->get<StoreListItem>() : nullptr;
            if (cell && cell->data() && cell->data()->id == id) return cell;
        }
        return nullptr;
    }

    TeamInfo& theirs() { return play.player.theirs(); }
    static int32_t count(const TeamInfo& team, const char* thing) {
        return team.inventory.countMaterial(itemNumber(thing));
    }
    void give(const char* thing, int32_t number) {
        for (TeamInfo* const each : bothSides(play.player))
            each->inventory.addMaterial(itemNumber(thing), number);
    }
    void giveGold(int64_t gold) { mine().team.gold = theirs().team.gold = gold; }
    void giveCrystals(int32_t number) {
        for (TeamInfo* const each : bothSides(play.player)) each->cashInfo.Add(Platform::Free, number);
    }

    PlayedField play{"Village", "Crusader", 12};
};

} // namespace game
