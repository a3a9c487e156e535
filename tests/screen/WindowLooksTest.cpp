#include "tests/screen/TestWindow.h"
#include "tests/support/PartsWindow.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

struct Sample {
    const char *name, *parts;
};

const Sample samples[] = {
    {"item", R"(
 image icon sword
 label tmp_name Sword of the Northern Wind
 label tmp_type One-handed sword
 label tmp_level 45-60
 label tmp_equiplevel 48
 label tmp_expiredAlert 3D 2H
 label tmp_desc Forged where the wind never rests. Each blow has a small chance to chill the enemy for 3 seconds.
 label tmp_unset
 slider durability 0.7
 mark noSell
 mark noTrade
 mark belong
 list option 5
  label tmp_name Critical rate
  label value +12.5%
 group BtnsEquip
  button Btn_Equip
  button Btn_Sell
  button Btn_Strengthen
 button Btn_Restore
 button Btn_Inherit
 button Btn_Close
 tab Tab_Lock
 tab Tab_Fix
)"},
    {"mail", R"(
 button Btn_ReceiveAll
 button Btn_DeleteAll
 list grid 7
  image rewardIcon potion
  label tmp_labelTitle Guild raid reward
  label tmp_labelMsg The dragon fell on the third day. Your share lies within.
  label tmp_labelRemainTime 6D 23H
  button Btn_Receive
)"},
    {"guild", R"(
 image mark guild
 label tmp_guildnameWithLevel Silver Wolves  Lv.12
 label tmp_memberType Officer
 label tmp_members 42 / 50
 label tmp_notice Castle siege on Sunday at 21:00. Everybody meets at the gate ten minutes earlier.
 label tmp_ranking 17
 label tmp_crystal 1,250
 label tmp_gold 8,400,000
 label joinReqLevel 40
 slider contributionSlider 0.64
 slider activePointSlider 0.35
 list newsGrid 9
  label tmp_name Élodie donated 50,000 gold
  label value Yesterday
 button Btn_Leave
 button Btn_Donate
 button Btn_attendance
 tab Tab_Basic on
 tab Tab_Members
 tab Tab_Raid
 tab Tab_Store
)"},
    {"party", R"(
 list grid 4
  image avatar wizard
  label tmp_name Arno
  label mapChannel Misty Valley, channel 2
  slider hp 0.9
  slider mp 0.4
  mark disconnected
 tab Tab_field on
 tab Tab_dungeon
 button Btn_Invite
 button Btn_Leave
 button Btn_Close
)"},
    {"questbook", R"(
 tab Tab_Main
 tab Tab_Daily on
 tab Tab_NpcQuest
 tab Tab_Special
 pane questList
  list list 5
   label tmp_title Wolves at the door
   label progressLabel 7 / 20
   slider progress 0.35
 pane detailWindow
  label tmp_title Wolves at the door
  label tmp_desctitle Misty Valley, level 38
  label tmp_desc The shepherds have lost eleven sheep this week. Hunt the wolves between the river and the old mill.
  list monsterGrid 3
   image icon wolf
   label count 7
  list rewardGrid 5
   image icon gold
   label count 12,000
  button Btn_Accept
  button Btn_Drop
)"},
    {"store", R"(
 tab Tab_Package on
 tab Tab_Costume
 tab Tab_Crystal
 tab Tab_Gold
 tab Tab_Summon
 tab Tab_Consumption
 list grid 8
  image itemIcon package
  label tmp_name Starter package
  label tmp_desc Once for each account
  button price
)"},
    {"skills", R"(
 tab Tab_Skill on
 tab Tab_Mastery
 image skillIcon fire
 label tmp_name Meteor
 label tmp_level 7 / 10
 label tmp_cooltime 12s
 label mpCost 140
 label skillPoints 3
 label tmp_desc Calls a burning rock from the sky. It deals 320% damage to all enemies within 5 m and burns the ground for 4 seconds.
 list icons 18
  image icon lightning
  label lv 3
 button Btn_ResetSkillpoints
 button Btn_ChangeDefaultAttackType
 button Btn_Upgrade
)"},
    {"death", R"(
 image mainImg_dead dead
 label mainTitle You have fallen
 label helpInfoBody_text Stronger armour helps against wolves. Strengthen yours, or complete a collection.
 label reviveCostUI 30 crystals
 label autoReviveTime 5s
 button btnStrengthen
 button btnCollection
 button btnGotoPackage
 button btnReviveInField
 button btnImmediateRevive
)"},
    {"menu", R"(
 button Btn_Character
 button Btn_Inventory
 button Btn_Skill
 button Btn_Quest
 button Btn_Guild
 button Btn_Party
 button Btn_Mail
 button Btn_Store
 button Btn_Market
 button Btn_Vehicle
 button Btn_Pet
 button Btn_Collection
 button Btn_Craft
 button Btn_Dungeon
 button Btn_Arena
 button Btn_Ranking
)"},
    {"bag", R"(
 tab Tab_All on
 tab Tab_Equip
 tab Tab_Use
 tab Tab_Material
 list grid 60
  image icon sword
  label count 12
 label weight 64 / 120
 label gold 1,284,000
 label crystal 310
 button Btn_Sell
 button Btn_Sort
)"},
    {"chat", R"(
 tab Tab_All on
 tab Tab_Guild
 list grid 12
  label tmp_name Anna
  label tmp_msg Shall we meet at the eastern gate tonight?
 input message
 button Btn_Send
)"},
};

TEST(WindowLooks, PlaceAllPartsOfAClass) {
    TestClient client;
    TestWindow window(client);
    if (!window) GTEST_SKIP() << "no display";
    SceneObject* root = Scenes::find<WindowManager>()->root->object();
    for (const auto& [name, parts] : samples) {
        SceneObject* made = makePartsWindow(parts, root);
        client.frames(3);
        window.lookUprightToo(std::string("window-") + name);
        made->destroyNow();
    }
}

} // namespace
} // namespace game
