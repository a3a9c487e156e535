/*
 * Stands four dressed characters beside the player's hero in a played field and takes one picture
 * of them, "clothes". Item names are looked up in the item table and turned into temporary items,
 * with which the characters are created. The characters' places, and the goal, are reckoned from
 * where the hero stands after the walk, so the walk has to come first. The goal path is set last,
 * just before the frames that lead up to the picture.
 */
#include "client/battle/presentation/camera/BattleCamera.h"
#include "client/battle/presentation/character/Character.h"
#include "client/battle/presentation/effects/StayOnGround.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/indicators/IPathData.h"
#include "data/framework/Data.h"
#include "data/items/ItemTable.h"
#include "records/team/items/ItemSchema.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

TEST(ClothesScreen, AreWornOnTheWayToAGoal) {
    PlayedField play("WolfMeadow", "Crusader", 5);
    const TestTexts texts;
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    play.keepPeace();
    play.walkTo(play.nearest("Wolf")->getPos() + Vector3(-5, 0, -2));
    BattleCamera::instance()->zoomRate = 0.15f;
    // The result follows the order of the table, not that of the names. A name that the table
    // lacks is left out without an error, so a misspelt one shows only as a missing piece in the
    // picture.
    const auto items = [](std::vector<std::string> names) {
        Character::Items items;
        for (const ItemData* const each : Data::ItemTable()->GetAll()) {
            if (std::ranges::find(names, each->strId.get()) != names.end())
                items.push_back(ItemSchema::createTmp(each->GetIdNum()));
        }
        return items;
    };
    const Vector3 at = play.hero().getPos();
    // Owns the characters, which have to live until the picture is taken.
    std::vector<std::unique_ptr<Character>> others;
    const auto add = [&](const char* race, const Character::Items& worn, float x) {
        others.push_back(Character::create(false, false, 0, RaceType(race), worn, nullptr, "idle"));
        others.back()->model->setPosition(StayOnGround::on(at + Vector3(x, 0, 1.5f)));
        others.back()->setRotation(Quaternion::Euler(0, 180, 0));
    };
    add("Crusader", {}, -2.6f);
    add("Crusader", items({"FinePlateCoat", "FinePlateBoots", "FinePlateGloves", "FineSword_C"}), -1.3f);
    add("ShadowArrow", items({"FineLeatherCoat", "FineLeatherBoots", "FineLeatherGloves", "FineBow_C"}),
        1.3f);
    add("DarkWizard", items({"FineRobeCoat", "FineRobeBoots", "FineRobeGloves", "FineStaff_C"}), 2.6f);
    play.world().getHero()->SetPathData(std::make_shared<GoalPathData>(at + Vector3(5, 0, -1.5f)));
    play.client.frames(70);
    window.look("clothes");
}

} // namespace
} // namespace game
