/*
 * Covers the way of a content from locked to open: the button with its block, hint and toast, the
 * locks that operators set, the effect that plays once on opening, and the panel that presents new
 * contents in a row. Buttons and panel share ContentsUnlockStore, which remembers what has been
 * shown already. A button reads its state again on check(), so the tests change level, lock or
 * content first and call check() afterwards.
 */
#include "client/widgets/buttons/ContentsButton.h"

#include <gtest/gtest.h>

#include "client/app/modules/ModuleManager.h"
#include "client/ui/buttons/ContentLocks.h"
#include "client/ui/windows/CloseBtn.h"
#include "client/ui/windows/WindowManager.h"
#include "client/widgets/popups/ContentsUnlockPresent.h"
#include "client/widgets/popups/UnlockPresentItem.h"
#include "data/quests/ContentsUnlockTable.h"
#include "engine/scene/Particles.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "tests/support/TestClient.h"
#include "tests/support/client/TakenWays.h"
#include "tests/support/client/Told.h"

namespace game {
namespace {

using enum ContentLockState;

class ContentsButtonTest : public testing::Test {
protected:
    ContentsButtonTest() {
        // Runs after all members are built, since it needs the client's canvas. The tests reach
        // the store through its Instance, so it is added before any button is made.
        client.canvas()->add<Component>()->start(ModuleManager::AddModule<ContentsUnlockStore>());
    }
    // Makes a button with all parts that one may have.
    ContentsButton& make(ContentType content) {
        SceneObject* const object = SceneObject::create("content", client.canvas());
        // The object stays inactive until all parts and the content are set, so nothing that runs
        // on activation meets a half-built button.
        object->setActive(false);
        auto* const button = object->add<ContentsButton>();
        button->contentType = content;
        object->add<Image>();
        button->mainImg = SceneObject::create("picture", object)->add<Image>();
        button->block = SceneObject::create("block", object);
        button->blocklockicon = SceneObject::create("icon", object);
        button->unlockInformationText = SceneObject::create("hint", object)->add<Label>();
        button->Init();
        button->SetClickAction([this] { ++clicks; });
        object->setActive(true);
        return *button;
    }
    // Gives "" for a hidden label, so "no hint" and "hint switched off" look the same to the
    // tests.
    static std::string hint(const ContentsButton& button) {
        const Label& label = *button.unlockInformationText;
        return label.object()->activeSelf() ? label.text : "";
    }

    const SampleData data;
    TestClient client;
    TeamTable& team = Session::getTeamInfo()->team;
    int clicks = 0;
};

TEST_F(ContentsButtonTest, TellsWhatItStillTakes) {
    const std::tuple<ContentType, const char*, const char*> cases[] = {
        {ContentType::Battle_Arena, "Level 8", "You need level 8."},
        {ContentType::QuestChapter02, "Quest 2-05", "Finish \"Goblins on the road\" in chapter 2 first."}};
    // The hint on the button is the short form and the toast after a click the long one. A locked
    // button must not run its click action, which is why clicks is still 0 after the loop.
    for (const auto& [content, information, reason] : cases) {
        ContentsButton& button = make(content);
        EXPECT_EQ(button.lockState(), Lock);
        EXPECT_TRUE(button.block->activeSelf() && button.blocklockicon->activeSelf());
        EXPECT_EQ(hint(button), information);
        client.click(&button);
        EXPECT_EQ(toast(), reason);
        button.object()->destroyNow();
    }
    EXPECT_EQ(clicks, 0);

    ContentsUnlockData gone; // asks for a quest that is no more
    gone.param = {UnlockParam{UnlockParamType::Quest, "1"}};
    // The store keeps only the address of this local, so the entry has to be cleared before the
    // test ends. With a quest that cannot be found there is no hint, and the toast falls back to a
    // general sentence. Once the entry is gone, the same button lets the click through without a
    // call of check().
    ContentsUnlockStore::Instance->serverLockState[ContentType::Pet] = &gone;
    ContentsButton& button = make(ContentType::Pet);
    EXPECT_EQ(hint(button), "");
    client.click(&button);
    EXPECT_EQ(toast(), "That is not open yet.");
    ContentsUnlockStore::Instance->serverLockState.clear();
    client.click(&button);
    EXPECT_EQ(clicks, 1);
}

TEST_F(ContentsButtonTest, FollowsTheOperators) {
    struct : ContentLocks {
        LockType pets = LockType::None;
        LockType lockCheck(ContentLockType type, const std::string& subInfo) override {
            // Only the arena's question, Battle with "101", gets the state under test. All other
            // locks stay None, so nothing else can block the button.
            return type == ContentLockType::Battle && subInfo == "101" ? pets : LockType::None;
        }
    } locks;
    // Level 10 is more than the 8 that the arena asks for, so only the operators' lock is left to
    // decide.
    team.level = 10;
    ContentsButton& button = make(ContentType::Battle_Arena);
    using enum ContentLocks::LockType;
    // Each row holds the state, whether the button is there and whether it is blocked. Lock leaves
    // it in sight behind its block, Disable and BattleType take it away altogether, and None opens
    // it.
    const std::tuple<ContentLocks::LockType, bool, bool> cases[] = {
        {ContentLocks::LockType::Lock, true, true},
        {Disable, false, true},
        {BattleType, false, true},
        {None, true, false}};
    for (const auto& [state, isThere, isBlocked] : cases) {
        locks.pets = state;
        button.check();
        EXPECT_EQ(button.object()->activeSelf(), isThere) << toText(state);
        EXPECT_EQ(button.block->activeSelf(), isBlocked) << toText(state);
        EXPECT_EQ(button.Check(), state == None);
    }
}

static Particles* addSparks(ContentsButton& button) {
    auto* const sparks = SceneObject::create("sparks", button.object())->add<Particles>();
    sparks->object()->setActive(false);
    // The effect must not loop and lasts only half a second, so that it comes to its end well
    // within the limits the tests wait for.
    sparks->loop = false;
    sparks->duration = sparks->life = 0.5f;
    button.openEffect = sparks->object();
    return sparks;
}

TEST_F(ContentsButtonTest, OpensBeforeThePlayersEyesOnce) {
    ContentsButton& button = make(ContentType::Battle_Arena);
    Particles* const sparks = addSparks(button);
    team.level = 10;
    // The level now suffices, yet the block stays until the sparks are through. The button counts
    // as unlocked only after that.
    button.check();
    client.frames(2);
    EXPECT_TRUE(sparks->object()->active() && button.block->activeSelf());

    // The window closes meanwhile.
    button.object()->setActive(false);
    client.frames(2);
    // An effect that was cut off does not count as shown, or the player would never see it. When
    // the button is active again the opening is carried to its end, and only then is the content
    // marked and openEffect empty.
    EXPECT_FALSE(ContentsUnlockStore::Instance->isAlreadyShown(ContentType::Battle_Arena));
    button.object()->setActive(true);
    EXPECT_TRUE(client.until([&] { return button.lockState() == Unlock; }, 5));
    EXPECT_FALSE(button.block->activeSelf() || button.openEffect);
    EXPECT_TRUE(ContentsUnlockStore::Instance->isAlreadyShown(ContentType::Battle_Arena));
}

// The button gets another content while its sparks fly. They tell of the first one, and the second is still
// news.
TEST_F(ContentsButtonTest, MayServeAnotherContentMeanwhile) {
    ContentsButton& button = make(ContentType::Battle_Arena);
    addSparks(button);
    team.level = 10;
    button.check();
    client.frames(2);
    button.contentType = ContentType::QuestChapter02;
    button.check();
    const ContentsUnlockStore& store = *ContentsUnlockStore::Instance;
    EXPECT_TRUE(client.until([&] { return store.isAlreadyShown(ContentType::Battle_Arena); }, 5));
    EXPECT_FALSE(store.isAlreadyShown(ContentType::QuestChapter02));
    // Chapter 2 still lacks its quest, so the end of the arena's effect must not take the block
    // away from the new content.
    EXPECT_TRUE(button.block->activeSelf());
}

TEST_F(ContentsButtonTest, NewContentsAreToldInARow) {
    auto* const panel =
        Templates::make<ContentsUnlockPresent>("Ui/Hud/ContentsUnlockPresent", client.canvas());
    panel->object()->setActive(false);
    panel->Set({});
    EXPECT_FALSE(panel->isActive());
    panel->Set({ContentType::Battle_Arena});
    // The places with a single item are the base for the measurements below. Three items are two
    // cells wider than one, so each of the two texts moves outwards by one cell.
    const float left = panel->trans_txt_1->localPosition().x, right = panel->trans_txt_2->localPosition().x;
    panel->Set({ContentType::Battle_Arena, ContentType::Battle_GuildPvP, ContentType::SkillSlot_02});
    client.frames(1);
    EXPECT_EQ(panel->object()->allInTree<UnlockPresentItem>().size(), 3u);
    EXPECT_EQ(panel->trans_txt_1->localPosition().x, left - panel->grid->cellSize.x);
    EXPECT_EQ(panel->trans_txt_2->localPosition().x, right + panel->grid->cellSize.x);
    EXPECT_TRUE(ContentsUnlockStore::Instance->isAlreadyShown(ContentType::SkillSlot_02));
    const auto items = panel->object()->allInTree<UnlockPresentItem>();
    EXPECT_EQ(items[0]->tmp_txt->text, "Arena");

    const TakenWays taken;
    // The second item belongs to a guild battle and leads nowhere without a guild. The third opens
    // the skill window.
    client.click(items[1]);
    EXPECT_EQ(taken.all, std::vector<std::string>()) << "he is in no guild";
    client.click(items[2]);
    EXPECT_EQ(taken.all, std::vector<std::string>{"SkillWindow"});
    EXPECT_TRUE(client.until([&] { return !panel->isActive(); }, 10));
}

TEST_F(ContentsButtonTest, NewContentsLeadAwayFromAllOtherWindows) {
    // The player needs a guild here, since an icon of a guild content takes nobody anywhere
    // without one.
    Session::instance()->guildJoinState =
        std::make_shared<GuildJoinStateSchema>(GuildSchema(), 1, GuildMemberType::Member);
    const WidgetWindow* const other = WindowManager::open("SkillWindow", false);
    EXPECT_TRUE(CloseBtn::isInOpenedList(other));
    UnlockPresentItem::OnClickIcon(ContentType::Battle_GuildRaid);
    client.frames(2);
    EXPECT_FALSE(CloseBtn::isInOpenedList(other)) << "it would come back behind the guild";
}

} // namespace
} // namespace game
