/*
 * Builds sample windows from short texts and pictures them one after another, lying and upright.
 * The table holds what each window shows. The single test below hands each text to
 * makePartsWindow, lets a few frames pass, has TestWindow look at the result and destroys it
 * before the next. No game data or window class of its own is needed for a sample: a new entry in
 * the table is pictured without further code.
 */
#include "tests/screen/TestWindow.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestClient.h"
#include "tests/support/client/PartsWindow.h"

namespace game {
namespace {

// One window to picture. The name only becomes part of the picture's name, so it must differ from
// the others, or two samples would share one picture. The parts are the text from which the window
// is built.
struct Sample {
    const char *name, *parts;
};

// One part stands on each line: its kind, its name, then what it shows. A deeper indent puts a
// part inside the list, group or pane above it. The number after a list is its count of rows, and
// bars separate what successive rows show, so "list rewards 3 | 1 | 6" gives the first order three
// rewards, the second one and the third six. There may be fewer values than rows: mail has 7 rows
// and 5 pictures. Long sentences and names in several scripts are there to strain the layout.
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
  label tmp_name Attack | Critical rate | Attack speed | Frost damage | Life steal
  label value 1,284 | +12.5% | +8% | +140 | 1.2%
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
  image rewardIcon potion | gem | letter | package | crown
  label tmp_labelTitle Welcome back! | Guild raid reward | Anna | Store delivery | Arena season 4
  label tmp_labelMsg Here is something for the road. | The dragon fell on the third day. Your share lies within. | Shall we meet at the gate?
  label tmp_labelRemainTime 6D 23H | 2D 4H | 29D | 12H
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
  label tmp_name Bren joined the guild | Élodie donated 50,000 gold | The guild reached level 12 | 검은늑대 joined the guild | Union with 銀狼 was signed
  label value 12:40 | 11:02 | Yesterday | Mon | Sun
 button Btn_Leave
 button Btn_Donate
 button Btn_attendance
 tab Tab_Basic on
 tab Tab_Members
 tab Tab_Raid
 tab Tab_Store
)"},
    {"orders", R"(
 label remainTime 5H 12M
 list grid 6
  image icon wolf | herb | ore
  label tmp_name Wolves at the door | Herbs for the healer | Ore for the smith
  label tmp_desc Hunt 20 wolves in the Misty Valley | Gather 12 healing herbs
  list rewards 3 | 1 | 6
   image icon gold | potion | gem | FineLeatherBoots | scroll
   label count 12,000 | 20 | 3 | 1 | 5
  button Btn_Accept
 button Btn_ResetTickets
)"},
    {"widget", R"(
 pane members
  list grid 6
   image avatar wizard | archer | crusader
   label tmp_name Arno | Lio | Brand | Osric
   label mapChannel Misty Valley, channel 2 | Old Mine
   button Btn_Invite
)"},
    {"party", R"(
 list grid 4
  image avatar wizard | archer | crusader
  label tmp_name Arno | Lio | Brand | Osric
  label mapChannel Misty Valley, channel 2 | Old Mine
  slider hp 0.9 | 0.55 | 0.2 | 1
  slider mp 0.4 | 0.8 | 0.6 | 1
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
   label tmp_title Wolves at the door | Herbs for the healer | The missing caravan | Arena practice | Ore for the smith
   label progressLabel 7 / 20 | 12 / 12 | 0 / 1 | 2 / 3 | 40 / 100
   slider progress 0.35 | 1 | 0 | 0.66 | 0.4
 pane detailWindow
  label tmp_title Wolves at the door
  label tmp_desctitle Misty Valley, level 38
  label tmp_desc The shepherds have lost eleven sheep this week. Hunt the wolves between the river and the old mill.
  list monsterGrid 3
   image icon wolf | fox | boar
   label count 7 | 2 | 1
  list rewardGrid 5
   image icon gold | potion | gem | FineLeatherBoots | scroll
   label count 12,000 | 20 | 3 | 1 | 5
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
  image itemIcon package | healing potion | potion | orb | horse | dragon | bag | stone
  label tmp_name Starter package | Health potion | Mana potion | Summon orb | Royal horse | Dragon egg | Travel bag | Upgrade stone
  label tmp_desc Once for each account | 50 pieces | 50 pieces | A hero of grade A or better | 30 days | Pets | 20 more places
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
  image icon sword | fire | ice | lightning | wind | heal | shield | bow | axe | skull
  label lv 3 | 7 | 1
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
  image icon FineSword | WornBow | FineLeatherCoat | WornPlateGloves | potion | gem | scroll | CopperRing
  label count 1 | 1 | 1 | 1 | 20 | 3 | 12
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
  label tmp_name Anna | Bren | 검은늑대
  label tmp_msg Shall we meet at the eastern gate tonight? | Bring the horses. | 좋아요!
 input message
 button Btn_Send
)"},
};

// All samples share one client, one window and one scene, so whatever a sample leaves behind would
// be seen in the pictures after it. The order of the table is the order of the pictures.
TEST(WindowLooks, PlaceAllPartsOfAClass) {
    TestClient client;
    // Built from the client, so it comes second and is destroyed first.
    TestWindow window(client);
    if (!window) GTEST_SKIP() << "no display";
    // Loaded only after the check for a display, as nothing before that needs a scene. The windows
    // are seen over this field.
    Scenes::load("SampleField");
    client.frames(2);
    // The manager is made once and lends its root as the parent of all samples. It is made after
    // the scene has been loaded, so that the loading cannot take it away.
    SceneObject* root = Templates::make<WindowManager>("Ui/WindowManager", nullptr)->root->object();
    // The two names are bound by position, so they must follow the order of the fields in Sample.
    for (const auto& [name, parts] : samples) {
        SceneObject* made = makePartsWindow(parts, root);
        // A new window needs frames before it is looked at, as its parts have yet to be laid out
        // and drawn.
        client.frames(3);
        // Gives names such as "window-item" and "window-mail". Each sample has to fit an upright
        // phone too, since look alone would not try that.
        window.lookUprightToo(std::string("window-") + name);
        // Removed at once, not at some later frame, so that the next sample does not stand over
        // this one. The pointer must not be used after this.
        made->destroyNow();
    }
}

} // namespace
} // namespace game
