/*
 * Plays through the world map window as a player would, by clicks, keys and links. WorldMapWindow
 * holds two views: the world with a point for each field, and above it the region's window with
 * the map of one field. Choosing a point on the world opens the field's map, from which the hero
 * can be sent somewhere, warped through a gate or shown what lives there. The fixture opens the
 * window from the minimap first, so the tests begin with the world in sight and the hero's field
 * selected. Some tests then change the hero's world underneath and check that the marks follow.
 */
#include "client/field/maps/WorldMapWindow.h"

#include "battle/entities/BossMark.h"
#include "battle/world/BattleWorld.h"
#include "client/battle/control/MoveBehaviours.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/stage/BattleScene.h"
#include "client/field/maps/FieldInfoListItem.h"
#include "client/field/maps/FieldInfoWidget.h"
#include "client/field/maps/RegionMapWindow.h"
#include "client/field/maps/WorldMapWidget.h"
#include "client/net/session/CurrentBattle.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/CloseBtn.h"
#include "data/field/FieldData.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "server/Player.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

using MarkType = MinimapMark::MarkType;

// The members are set up in this order: open() already uses play, and world and region are taken
// from the window it returns.
class WorldMap : public testing::Test {
protected:
    PlayedField play{"WolfMeadow"};
    WorldMapWindow& window = open();
    WorldMapWidget& world = *window.worldmap;
    RegionMapWindow& region = *window.regionMap;

    WorldMapWindow& open() {
        play.keepPeace();
        play.client.click(play.ui().mainMenuWindow()->minimap->clicktarget);
        play.client.frames(2);
        return *WindowManager::get<WorldMapWindow>(false);
    }
    // Touches that field on the world's map.
    void choose(const char* field) {
        // The field's map would catch the click otherwise. Select then brings the point into view,
        // so that the click can meet it.
        region.minimap->Close(); // the world lies below
        world.Select(field);
        play.client.click(world.FindPointByStageId(field)->object());
        play.client.frames(2);
    }
    // One frame with the key down and one with it up, so that the next press of the same key
    // counts as a new one.
    void press(Key key) {
        Input::press(key);
        play.client.frames(1);
        Input::release(key);
        play.client.frames(1);
    }
    MinimapMark* find(MarkType type, const char* arg = "") const {
        for (MinimapMark* each : region.minimap->iconPivot->object()->allInTree<MinimapMark>()) {
            // An empty arg matches whatever mark has the type. The mark's npc is read only when an
            // arg is given, so marks without a point can be looked for as well.
            if (each->markType == type && (!*arg || each->npc->arg == arg)) return each;
        }
        return nullptr;
    }
    int64_t marked() const { // units and people of the field
        const auto marks = region.minimap->iconPivot->object()->allInTree<MinimapMark>(true);
        return std::ranges::count_if(marks, &MinimapMark::isEntityMark);
    }
    std::vector<std::string> rows() const {
        std::vector<std::string> names;
        for (const auto* each : region.info->infoListGrid->object()->allInTree<FieldInfoListItem>()) {
            // The level is added only when its label is shown, so a row without one is just the
            // name.
            names.push_back(each->tmp_name->text +
                            (each->tmp_level->object()->active() ? ", " + each->tmp_level->text : ""));
        }
        return names;
    }
};

TEST_F(WorldMap, OpensWithTheHerosFieldInTheMiddle) {
    EXPECT_TRUE(window.isActive());
    EXPECT_TRUE(region.isActive());
    EXPECT_FALSE(region.minimap->isActive()) << "the world comes first";
    const auto isCentred = [&] {
        const Vector2 place = Rect::of(*world.FindPointByStageId("WolfMeadow")->object()).center();
        // Only x is compared, as the height may differ from the middle of the window.
        return std::abs(place.x - Rect::of(*window.object()).center().x) < 1; // above the sea
    };
    EXPECT_TRUE(isCentred());
    EXPECT_TRUE(world.FindPointByStageId("WolfMeadow")->selected->activeSelf());
    EXPECT_FALSE(world.FindPointByStageId("Village")->selected->activeSelf());

    // Far more than the zoom allows, so it ends at minZoom. The picture is mirrored, hence the
    // negative x of its scale.
    world.processZoom3(-1000);
    EXPECT_EQ(world.bg->object()->localScale(), Vector3(-world.minZoom, world.minZoom, 1));
    world.Select("WolfMeadow");
    EXPECT_TRUE(isCentred()) << "whatever the zoom was";

    press(Key::m);
    EXPECT_FALSE(window.isActive());
    press(Key::m);
    EXPECT_TRUE(window.isActive());
    // Closes the window again, so that the link below opens it anew.
    press(Key::m);
    WindowManager::open<WorldMapWindow>(true, std::string("OgreDen"), std::string("OgreDen"));
    EXPECT_EQ(world.selectedFieldId(), "OgreDen");
    EXPECT_FALSE(region.isActive()) << "whoever looks for a field sees only where it is";
}

// Does without the fixture, which would have opened the window from the minimap beforehand.
TEST(WorldMapByLink, ShowsWhereAFieldIsAndThenItsMap) {
    PlayedField play("WolfMeadow");
    for (int i = 0; i < 2; ++i) { // also when it was open before
        const std::string field = "OgreDen";
        auto* const window = WindowManager::open<WorldMapWindow>(false, field, field);
        play.client.frames(2);
        EXPECT_FALSE(window->regionMap->isActive());
        // Another window covers the map and is closed again. Coming back must not open the field's
        // map, which only the click below may do.
        WindowManager::open<WidgetWindow>("CollectionWindow", false);
        CloseBtn::DoClick();
        EXPECT_FALSE(window->regionMap->isActive()) << "it comes back as it was";
        play.client.click(window->worldmap->FindPointByStageId(field)->object());
        play.client.frames(2);
        EXPECT_TRUE(window->regionMap->minimap->isActive());
        // Leaves the field's map, so the second round finds the window already made but must again
        // begin with the world alone.
        CloseBtn::DoClick();
    }
}

TEST_F(WorldMap, FillsAScreenThatIsTurned) {
    Screen::resize(720, 1280);
    play.client.frames(2);
    const Vector2 room = Rect::of(*world.scroll->object()).size();
    EXPECT_GT(room.y, room.x);
    // On an upright screen the height is what has to be filled, and the picture is as high as its
    // room.
    EXPECT_NEAR(world.contents->size().y, room.y, 1);
    // Without this flag the zoom may go down to minZoom, even if the picture no longer fills its
    // room.
    world.fillsWindow = false;
    world.processZoom3(-1000);
    EXPECT_EQ(world.bg->object()->localScale().y, world.minZoom);
    // The picture is put at half the difference of the heights: 300 in a room of 700 would give
    // -200.
    EXPECT_FLOAT_EQ(world.contents->object()->localPosition().y, (world.contents->size().y - room.y) / 2);
    // The size of the screen is shared beyond this test, so it is set back for those that follow.
    Screen::resize(1280, 720);
}

TEST_F(WorldMap, KeysMoveThePicture) {
    const Vector2 before = world.contents->anchoredPosition;
    // Puts the picture back to where it was, holds the keys for one frame and gives the way it
    // moved. Letting go needs a frame of its own, or the keys would still count in the next call.
    const auto held = [&](std::initializer_list<Key> keys) {
        world.contents->anchoredPosition = before;
        for (const Key key : keys) Input::press(key);
        play.client.frames(1);
        const Vector2 way = world.contents->anchoredPosition - before;
        for (const Key key : keys) Input::release(key);
        play.client.frames(1);
        return way;
    };
    // Opposite keys do not cancel each other: w wins over s, and left over d. The picture moves
    // against the key, so w lowers it and left pushes it to the right.
    EXPECT_EQ(held({Key::w, Key::s}), Vector2(0, -world.worldMapMoveSpeed));
    EXPECT_EQ(held({Key::left, Key::d}), Vector2(world.worldMapMoveSpeed, 0));
}

TEST_F(WorldMap, ATouchSendsTheHeroThere) {
    choose("WolfMeadow");
    EXPECT_TRUE(region.minimap->isActive());
    const Vector3 goal(12, 0, 27);
    // Goes the way of the map backwards: from the place in the field to a point on the minimap,
    // and from there to the screen. The pointer needs a frame at its new place before it is
    // pressed.
    const auto touch = [&](const Vector3& place) {
        SceneObject& ground = *region.minimap->clicktarget;
        const Vector2 at =
            ground.toWorld(region.fieldData()->calcMinimapPosition(place, region.minimap->mapScale()));
        Input::movePointer(at);
        play.client.frames(1);
        Pointer::press(at);
        Pointer::release();
    };
    // A place nobody can walk to leaves neither a mark nor an order.
    touch({40, 0, 18}); // a lake
    EXPECT_FALSE(find(MarkType::TmpTarget));
    touch(goal);
    EXPECT_TRUE(find(MarkType::TmpTarget));
    EXPECT_TRUE(play.client.until([&] { return Vector3::Distance(play.there().getPos(), goal) < 0.6f; }, 20));

    choose("Village"); // through the gate
    // The goal lies in another field, so the hero has to find the way to the gate by himself
    // first.
    touch({45, 0, 12});
    EXPECT_TRUE(play.client.until([] { return CurrentBattle::getFieldId() == "Village"; }, 60));
}

TEST_F(WorldMap, GatesOfOtherFieldsTakeHimThereForWarpPoints) {
    choose("OgreDen");
    MinimapMark* gate = find(MarkType::WarpPointIn, "GoblinCamp");
    ASSERT_TRUE(gate);
    // The server's count and the client's own one. Both are set by hand here, and both must have
    // gone down after the journey.
    int32_t& points = play.player.team->team.warppoint;
    int32_t& mine = Session::getTeamInfo()->team.warppoint;
    const auto message = [] { return Scenes::find<MessageWindow>(); };

    points = mine = 0;
    gate->callback(*gate);
    ASSERT_TRUE(message());
    EXPECT_EQ(message()->msgText->text, "You are short of warp points. Go to the store?");
    message()->Close();
    play.client.frames(1);

    points = mine = 5;
    // Gives the hero an order to walk in the old field. The warp must end it, or he would turn
    // round on arrival.
    play.ui().heroController()->moveTo("WolfMeadow", {44, 0, 34}, 1, false, {});
    gate->callback(*gate);
    ASSERT_TRUE(message());
    EXPECT_EQ(message()->msgText->text, "Go to Ogre Den at once? It takes 2 of your warp points.");
    play.client.click(message()->Btn_Yes);
    EXPECT_TRUE(play.client.until([] { return CurrentBattle::getFieldId() == "OgreDen"; }, 60));
    // The 5 points less the 2 that the message names, on the server as well as in the client.
    EXPECT_EQ(points, 3);
    EXPECT_EQ(Session::getTeamInfo()->team.warppoint, 3);
    EXPECT_FALSE(dynamic_cast<MoveToBehaviour*>(HeroController::getBehaviour())) << "he would walk back";
}

TEST_F(WorldMap, ListsWhatIsInAField) {
    choose("WolfMeadow");
    play.client.click(region.info->Tab_Monster->object());
    play.client.frames(2);
    EXPECT_EQ(rows(), (std::vector<std::string>{"Wolf, Lv.3", "Boar, Lv.4"}));
    auto* const first = region.info->infoListGrid->getFirst()->get<FieldInfoListItem>();
    play.client.click(first->object());
    EXPECT_TRUE(find(MarkType::TmpTarget));
    play.client.click(first->Btn_MoveTo);
    // The button sends the hero to where the wolves are, and within 4 of that spot is near enough.
    EXPECT_TRUE(play.client.until(
        [&] {
            return Vector3::Distance(play.hero().getPos(), {21.5f, 0, 19.5f}) < 4;
        },
        30));

    play.client.click(region.info->Tab_Npc->object());
    play.client.frames(2);
    EXPECT_EQ(rows(), (std::vector<std::string>{"Healing herbs", "Shoal of fish"}));
    play.client.click(region.Btn_Next);
    play.client.frames(2);
    EXPECT_EQ(region.fieldData()->id, "GoblinCamp");
    play.client.click(region.Btn_Next);
    play.client.frames(2);
    EXPECT_EQ(region.fieldData()->id, "OldMine") << "where the next chapter plays";
    play.client.click(region.Btn_MyPosition);
    EXPECT_EQ(region.fieldData()->id, "WolfMeadow");
}

TEST_F(WorldMap, ABossOfTheFieldComesFirst) {
    choose("WolfMeadow");
    Monster& boar = *play.nearest("Boar")->monster();
    // The boss's entry refers to a boar of the world. It is put on top of the two kinds of
    // monsters, which makes three rows, and its row shows no level.
    BossMark mark(boar.world, boar, true, 0, 0);
    region.info->setEntityList({&mark});
    play.client.click(region.info->Tab_Monster->object());
    play.client.frames(2);
    ASSERT_EQ(rows().size(), 3u);
    EXPECT_EQ(rows()[0], "Boar");
}

// Units of the hero's field may die or leave while the player looks at another one.
TEST_F(WorldMap, ShowsNobodyOfTheHerosFieldElsewhere) {
    choose("OgreDen");
    EXPECT_EQ(marked(), 0);
    // The mark is put where the hero stands. In his own field his being there would end it, but
    // here the map shows another field, so his place must not be compared with it.
    region.showTarget(play.hero().getPos());
    play.client.wait(1);
    EXPECT_TRUE(find(MarkType::TmpTarget)) << "he is at that place, but of his own field";
    choose("WolfMeadow");
    EXPECT_GT(marked(), 0);
    // The server moves him, without any order from the map, while the window shows the field he is
    // leaving.
    play.player.there().goTo("Village");
    play.player.there().pushWaiting();
    play.arrive("Village");
    WindowManager::open<WorldMapWindow>(true, std::string("WolfMeadow"));
    choose("WolfMeadow");
    EXPECT_EQ(marked(), 0) << "the hero has left";
}

TEST_F(WorldMap, KnowsAfterACutSceneWhoHasGone) {
    choose("WolfMeadow");
    EXPECT_EQ(marked(), 8);
    // The wolf goes while the windows are hidden. Showing them again has to bring the marks up to
    // date, or one would stand for a unit that no longer exists.
    play.ui().hideUI();
    play.world().world().removeEntity(play.nearest("Wolf")->monster()->getUid());
    play.client.frames(2);
    play.ui().showUI();
    play.client.frames(2);
    EXPECT_EQ(marked(), 7);
}

TEST_F(WorldMap, StaysWhereThePlayerLooksWhenAShopComesOrGoes) {
    // The refresh must not open a field's map over the world, nor replace the chosen field by that
    // of the hero.
    play.ui().RefreshMinimap(play.hero(), false, true, {});
    EXPECT_FALSE(region.minimap->isActive()) << "he looks at the world";
    choose("OgreDen");
    play.ui().RefreshMinimap(play.hero(), false, true, {});
    EXPECT_EQ(region.fieldData()->id, "OgreDen");
}

TEST_F(WorldMap, ComesBackFromTheStore) {
    choose("WolfMeadow");
    play.client.click(region.Btn_WarpPoint);
    EXPECT_FALSE(region.isActive());
    // Two windows lie over the map now. The first close leads back to the store only, the second
    // to the map.
    WindowManager::open<WidgetWindow>("CollectionWindow", false); // over the store
    CloseBtn::DoClick();
    EXPECT_FALSE(region.isActive());
    CloseBtn::DoClick();
    EXPECT_TRUE(region.isActive());
    EXPECT_TRUE(region.minimap->isActive()) << "and shows the field that was chosen";
}

} // namespace
} // namespace game
