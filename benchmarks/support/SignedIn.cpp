/*
 * Provides a session and a window manager without any server: the team is made here, a Crusader of
 * level 12. Benchmarks can then fill the bag and let frames pass.
 */
#include "benchmarks/support/SignedIn.h"

#include "client/ui/windows/CloseBtn.h"
#include "client/ui/windows/Window.h"
#include "engine/device/Folders.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/Scenes.h"
#include "tests/support/TestItems.h"

namespace game {

SignedIn::SignedIn() {
    Folders::program = sampleDataDir().parent_path();
    Scenes::clear();
    Session::init().teamInfo = std::make_shared<TeamInfo>();
    mine().team.raceType = "Crusader";
    mine().team.level = 12;
    Templates::make<WindowManager>("Ui/WindowManager", nullptr);
}

SignedIn::~SignedIn() {
    // Windows close while the session still exists, as they may read it; the scenes go after that.
    WindowManager::instance()->root->closeChildAll();
    CloseBtn::Clear();
    Session::release();
    Scenes::clear();
    FrameLoop::step(0);
}

void SignedIn::fillBag(uint64_t count) const {
    const char* const items[] = {"WornSword_A",    "FineShield_B", "WornBow_C",   "FinePlateCoat",
                                 "WornRobeGloves", "CopperRing",   "HuntersBelt", "FineStaff_A"};
    // Ids start at 1, so the first item is FineShield_B and the eighth WornSword_A. The
    // strengthening runs from 0 to 12.
    for (uint64_t id = 1; id <= count; ++id)
        addItem(items[id % 8], id)->strengthen = static_cast<uint8_t>(id % 13);
}

void SignedIn::frames(int count) {
    for (int i = 0; i < count; ++i) FrameLoop::step(1 / 60.0f);
}

} // namespace game
