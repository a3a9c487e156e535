#include "client/battle/scenes/BattleSceneParam.h"

#include <gmock/gmock.h>

#include "battle/params/DungeonKinds.h"
#include "battle/skills/ServerFlag.h"
#include "client/app/sound/SoundPlayer.h"
#include "client/battle/control/CombatantHud.h"
#include "client/battle/control/quests/QuestManager.h"
#include "client/battle/presentation/character/Character.h"
#include "client/battle/scenes/TeamBattleSceneParam.h"
#include "client/battle/view/BattleScene.h"
#include "client/battle/view/Combatant.h"
#include "client/ui/messages/MessageWindow.h"
#include "data/combat/DamageInfo.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/quests/QuestTask.h"
#include "engine/templates/Authored.h"
#include "messages/battle/Deaths.h"
#include "tests/support/PlayedBattle.h"

namespace game {

using testing::ElementsAre;
using testing::IsEmpty;

// A dungeon that adds nothing but its interface.
class PlainBattle : public BattleSceneParam {
public:
    Ref<DungeonUI> ui;
    std::vector<int32_t> ended; // the sides that have won
    int newBattles = 0;

    using BattleSceneParam::addMsgHandler;
    using BattleSceneParam::onHeroDied;
    using BattleSceneParam::setResult;

    BattleType battleType() const override { return BattleType::ExpDungeon; }
    void doInit() override { ui = createDungeonUI<DungeonUI>(); }
    DungeonUI* getUI() override { return ui; }
    void doEnd(int32_t winTeamFlag) override { ended.push_back(winTeamFlag); }
    void onMonsterDie(Monster& monster, uint64_t) override { onHeroDied(monster, DeathPopUp::DungeonDie); }
    void onNewBattle() override { ++newBattles; }
    COMPONENT
};
AUTHORED(PlainBattle, BattleSceneParam)

class SidesBattle : public TeamBattleSceneParam {
public:
    BattleType battleType() const override { return BattleType::GuildPvP; }
    COMPONENT
};
AUTHORED(SidesBattle, TeamBattleSceneParam)

namespace {

// In place of the interface that plays dialogues.
struct Speaker : Object, IMainUI {
    std::vector<std::string> said;
    std::function<void()> onEnded;

    Speaker() { instance = this; }
    void playDialog(const std::vector<std::string>& dialogs, std::function<void()> ended) override {
        said.insert(said.end(), dialogs.begin(), dialogs.end());
        onEnded = std::move(ended);
    }
    bool isClearing() const override { return false; }
    void openMainMenu() override {}
};

class BattleScenes : public testing::Test {
protected:
    BattleScenes() {
        for (const auto& [field, scene] :
             {std::pair("TrainingGround", "PlainBattle"), std::pair("FlagHill", "SidesBattle")}) {
            Templates::addFile(std::string("Scenes/") + field,
                               format("stage: BattleStage, {0}\n  fieldId {1}\n  victory spot\n"
                                      "  spot:\n    position 5 0 5\n",
                                      scene, field));
        }
    }
    void enter(BattleType type = BattleType::ExpDungeon) {
        play.emplace(type);
        mainUI_ = IMainUI::instance;
    }
    ~BattleScenes() { IMainUI::instance = mainUI_; }

    template <class Message>
    std::size_t sent() const {
        return play->game.server.wire.all<Message>().size();
    }
    PlainBattle& plain() const { return play->scene<PlainBattle>(); }
    static AreaData& area(int32_t number) {
        const FieldData& field = *Data::FieldTable()->Get("TrainingGround");
        return const_cast<AreaData&>(*field.getAreaData(number));
    }
    void killMonsters() {
        const ServerFlag::OnThisThread server(true);
        for (Entity& entity : play->player.there().battle->world().getEntities()) {
            Monster* const unit = entity.asMonster();
            if (unit && unit->teamFlag == BattleRules::monsterSide) kill(*unit);
        }
    }
    static void kill(Monster& unit) {
        DamageInfo hit;
        unit.setCurHp(0);
        unit.dead(hit, nullptr);
    }

    std::optional<PlayedBattle> play;

private:
    Ref<IMainUI> mainUI_;
};

// The server leads through two areas. It waits for the player before each.
TEST_F(BattleScenes, AreFoughtAreaByArea) {
    enter();
    EXPECT_EQ(play->ui().dungeonUIs->children().size(), 1u);
    ASSERT_TRUE(play->fights());
    EXPECT_EQ(sent<NetMsg::StartArea>(), 1u);
    EXPECT_EQ(play->scene().getCurWaveNum(1), 2);
    EXPECT_EQ(play->scene().getTotalWaveNum(1), 2);
    EXPECT_EQ(play->difference(), "");

    killMonsters();
    EXPECT_TRUE(play->client.until([&] { return sent<NetMsg::StartArea>() == 2; }, 10));
    const auto* const param = dynamic_cast<const DungeonBattleParam*>(WorldProxy::battleParam());
    EXPECT_EQ(param->curArea, 1);
    ASSERT_TRUE(play->fights());
    play->leave();
    EXPECT_FALSE(Scenes::find<PlainBattle>());
}

} // namespace
} // namespace game
