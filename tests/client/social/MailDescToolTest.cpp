#include "client/social/MailDescTool.h"

#include <gtest/gtest.h>

#include "client/inventory/icons/IIconComponent.h"
#include "client/texts/ItemDescTool.h"
#include "core/generic/EnumUtil.h"
#include "core/text/Format.h"
#include "records/mail/MailRewardItem.h"
#include "records/mail/MailSchema.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestItems.h"
#include "tests/support/TestTexts.h"

namespace game {
namespace {

// The members are built in this order and destroyed in reverse, so the engine is there before the
// tables and texts and outlives them.
struct MailDescToolTest : testing::Test {
    TestEngine engine;
    SampleData data;
    TestTexts texts;

    // Fields not given become empty strings. The quest number and the chest id keep the record's
    // defaults, so a case that needs them sets them on the returned record.
    static MailSchema mail(MailType type, const char* title, const char* msg = "", const char* reward = "") {
        MailSchema made;
        made.type = static_cast<int32_t>(type);
        made.title = title;
        made.msg = msg;
        made.reward = reward;
        return made;
    }
};

TEST_F(MailDescToolTest, ReadsTheValuesOfAField) {
    // The number is looked up by name, so the case follows the sample tables.
    const std::string ore = toText(itemNumber("IronOre"));
    // One value for each part between semicolons, in the same order. The letter before the slash
    // chooses where the name is looked up. A part that cannot be read stays as written: "ore" is
    // not a number, and 99999999999 does not fit into 32 bits.
    const std::vector<std::string> expected = {"<link=chr>Annika</link>",
                                               "Wolf Meadow",
                                               "Wolf",
                                               ItemDescTool::BuildName(itemType("IronOre"), true),
                                               "Owl",
                                               "Pony",
                                               "Worn weapons",
                                               "Stone of iron",
                                               "I/ore",
                                               "C/99999999999",
                                               "",
                                               "Hello & you"};
    // The empty part between the two semicolons counts as a value of its own. In the last part the
    // English text is taken, and its "&amp" stands without the usual semicolon, which would split
    // the field here.
    const auto values = MailDescTool::ParseLocalizedString("T/Annika;F/WolfMeadow;M/Wolf;I/" + ore +
                                                           ";P/Owl;V/Pony;C/1;S/1000001;I/ore;C/99999999999;;"
                                                           "<ko>안녕<en>Hello &amp you");
    EXPECT_EQ(values, expected);
    // A wholly empty field gives no values, not one empty value.
    EXPECT_TRUE(MailDescTool::ParseLocalizedString("").empty());
}

TEST_F(MailDescToolTest, EachTypeHasItsTitle) {
    using enum MailType;
    // Rewards of this kind are JSON and may hold a text for each language. The cases below take
    // away first the sender and then the title as well, which leads from "Sword from Annika" to
    // "Sword" and then to "A gift".
    const char* const thing = R"([{"type":"item","title":"<en>Sword<ko>검","sender":"<en>Annika"}])";
    const char* const unsent = R"([{"type":"item","title":"Sword"}])";
    // "Anka/5" finds this text by the part before the slash. Without a slash the same word falls
    // back to the general "Expired".
    texts.set("mailtitle", "expiredinfoanka", "Anka");
    texts.set("mailtitle", "notice", "{0} and {1}");
    MailSchema field = mail(GlobalFieldReward, "F/WolfMeadow");
    // Forty days in seconds is 3456000. Counted from 1 January 1970 that is 10 February, hence
    // "2/10" in the title.
    field.chestid = toText(86400 * 40);
    MailSchema timeless = mail(GlobalFieldReward, "F/WolfMeadow");
    // This is not a number, so the title ends after the comma with no date.
    timeless.chestid = "event";
    MailSchema quest = mail(QuestReward, "");
    quest.questId = 1;
    const std::pair<MailSchema, const char*> cases[] = {
        {mail(Normal, "Hello"), "Hello"},
        {mail(Notice, "one"), "{0} and {1}"},               // there is no second value
        {mail(OperationTool, "M/Wolf;P/Owl"), "Wolf Owl "}, // without a text
        {mail(StageUp, "", "", "StarterPack"), "Starter's pack"},
        {mail(StageUp, "", "", "none"), "For your new level"},
        {mail(GuildJoinRejected, "Wolves"), "You do not belong to Wolves"},
        {mail(DungeonReward, "OgreDen"), "Battle reward: Ogre Den"},
        {quest, "Quest reward: The blacksmith's call"},
        {field, "Reward of Wolf Meadow, 2/10"},
        {timeless, "Reward of Wolf Meadow, "},
        {mail(ExpiredInfo, "Anka/5"), "Anka"},
        {mail(ExpiredInfo, "Anka"), "Expired"},
        {mail(ExpiredInfo, "P/Owl"), "Your pet has left"},
        {mail(ThaiDelivery, "", "", thing), "Sword from Annika"},
        {mail(MelvekCoupon, "", "", unsent), "Sword"},
        {mail(MelvekCoupon, "", "", R"([{"type":"item"}])"), "A gift"},
        {mail(MelvekCoupon, "M/Wolf"), "Wolf "},
    };
    for (const auto& [mail, title] : cases) EXPECT_EQ(MailDescTool::BuildTitle(mail), title);
}

TEST_F(MailDescToolTest, EachTypeHasItsMessage) {
    using enum MailType;
    // The tags and the line break must be gone from the message, which leaves "Starter's pack".
    texts.set("storenames", "starterpack", "<b>Starter's</b>\n pack");
    // Noon keeps the day at 31 August even if a time zone shifts it by a few hours.
    const std::string raid = toText(DateTimeOffset::ticksOf(2026, 8, 31, 12)) + "/Ogre";
    // The type decides which field counts: the two expiry mails read the title, and ThaiDelivery
    // reads the message inside its reward and ignores the mail's own. A raid time that cannot be
    // read gives no message at all, while a missing slash leaves gaps in the sentence. Castle 0
    // gives no message either.
    const std::pair<MailSchema, const char*> cases[] = {
        {mail(Normal, "", "M/Wolf;P/Owl"), "Wolf Owl "},
        {mail(ExpiredInitialCostume, "P/Owl", "M/Wolf"), "Owl has expired."},
        {mail(ExpiredInfo, "P/Owl"), "Owl has expired."},
        {mail(GuildRaidReward, "", raid.c_str()), "Your guild defeated Ogre on 8/31."},
        {mail(GuildRaidReward, "", "soon/Ogre"), ""},
        {mail(GuildRaidReward, "", "Ogre"), "Your guild defeated  on /."},
        {mail(Gift, "", "StarterPack"), "Starter's pack"},
        {mail(StoreMail, "", "none"), "Here you are: "},
        {mail(GlobalFieldReward, ""), "For your part in defeating BOSS."},
        {mail(CastleBattleParticipantReward, "0"), ""},
        {mail(CastleBattleParticipantReward, "2"), "For fighting at castle 2."},
        {mail(ThaiDelivery, "", "", R"([{"type":"item","message":"M/Wolf"}])"), "Wolf "},
        {mail(ThaiDelivery, "", "M/Wolf"), ""},
    };
    for (const auto& [mail, message] : cases) EXPECT_EQ(MailDescTool::BuildMessage(mail), message);
}

TEST_F(MailDescToolTest, EveryTitleCanBeFilled) {
    // The types come from the enum itself, so a new one is tested without a change here.
    for (const MailType type : EnumUtil<MailType>::GetValues()) {
        // DungeonReward wants a plain key. The others get two coded values, enough for a title
        // with two places to fill.
        MailSchema each = mail(type, type == MailType::DungeonReward ? "OgreDen" : "P/Owl;F/WolfMeadow");
        each.questId = 1;
        const std::string title = MailDescTool::BuildTitle(each);
        // A brace that is left over means that a place in the text got no value.
        EXPECT_EQ(title.find('{'), std::string::npos) << title;
    }
}

// Keeps the last call as text. The period is written down for items but not for pets and vehicles,
// whose last argument is ignored.
struct ToldIcon : IIconComponent {
    std::string told;
    void SetPoint(RewardType type, int64_t count) override { told = format("{0} {1}", type, count); }
    void SetItem(ItemType type, int32_t count, int32_t period) override {
        told = format("{0} {1} {2}", static_cast<int32_t>(type), count, period);
    }
    void SetPet(const std::string& type, int32_t count, int32_t) override {
        told = format("{0} {1}", type, count);
    }
    void SetVehicle(const std::string& type, int32_t count, int32_t) override {
        told = format("{0} {1}", type, count);
    }
};

// What cannot be read leaves the icon alone, and the list goes on.
TEST_F(MailDescToolTest, ShowsWhatAMailGives) {
    // The type must match in case, so "Item" is unknown although "item" is read. A costume goes
    // the way of an item and brings its period of 9 along.
    const std::tuple<const char*, const char*, const char*> cases[] = {
        {"point", "1", "Gold 3"},    {"pet", "Owl", "Owl 3"},     {"vehicle", "Pony", "Pony 3"},
        {"costume", "77", "77 3 9"}, {"Item", "77", "-"},         {"item", "sword", "-"},
        {"point", "gold", "-"},      {"item", "99999999999", "-"}};
    for (const auto& [type, id, expected] : cases) {
        MailRewardItem thing;
        thing.type = type;
        thing.id = id;
        thing.count = "3";
        thing.period = 9;
        ToldIcon icon;
        icon.told = "-";
        EXPECT_EQ(MailRewardItemDescTool::SetIcon(thing, &icon), icon.told != "-");
        EXPECT_EQ(icon.told, expected) << type << id;
        // Without an icon the answer is false even for a reward that could be shown.
        EXPECT_FALSE(MailRewardItemDescTool::SetIcon(thing, nullptr));
    }
}

} // namespace
} // namespace game
