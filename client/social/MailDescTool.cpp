/*
 * Turns stored mails into titles, messages and reward icons in the player's language. The strings
 * of a mail hold values separated by semicolons, many of them a kind and an id;
 * ParseLocalizedString makes each readable, and BuildTitle and BuildMessage put them into the text
 * that belongs to the mail's type. Types with data of their own branch off first, and where no
 * text exists the values are simply joined. SetIcon is separate and hands a reward to an icon.
 */
#include "client/social/MailDescTool.h"

#include "client/assets/text/LocalData.h"
#include "client/collections/BrekStoneDescTool.h"
#include "client/collections/CollectionDescTool.h"
#include "client/inventory/icons/IIconComponent.h"
#include "client/texts/FieldDescTool.h"
#include "client/texts/ItemDescTool.h"
#include "client/texts/MonsterDescTool.h"
#include "client/texts/PetDescTool.h"
#include "client/texts/QuestDescTool.h"
#include "client/texts/StoreDescTool.h"
#include "client/texts/VehicleDescTool.h"
#include "client/ui/text/TextLinkHandler.h"
#include "client/ui/windows/Window.h"
#include "core/generic/Exception.h"
#include "core/text/FormatValues.h"
#include "core/text/HttpUtility.h"
#include "core/text/TextUtil.h"
#include "data/store/StoreTable.h"
#include "data/texts/LanguageTable.h"
#include "records/mail/MailRewardItem.h"
#include "records/mail/MailSchema.h"

namespace game {

using Values = std::vector<std::string>;

// --- Values ---

static std::string valueOf(std::string_view part) {
    // Cut at no more than the part's own length, since substr throws when it starts past the end.
    const std::string_view rest = part.substr(std::min<std::size_t>(part.size(), 2));
    // A kind is one letter and a slash: "M/Ogre" is kind M with the id "Ogre". Anything else, such
    // as "12" or "Hello", has none.
    const char kind = part.size() >= 2 && part[1] == '/' ? part[0] : '\0';
    switch (kind) {
        case 'T':
            return TextLinkHandlerHelper::buildLinkText("chr", rest);
        case 'F':
            return FieldDescTool::buildFieldName(rest);
        case 'M':
            return MonsterDescTool::BuildName(rest);
        case 'I':
            return ItemDescTool::BuildName(ItemType{parse<int32_t>(rest)}, true);
        case 'P':
            return PetDescTool::buildName(rest);
        case 'V':
            return VehicleDescTool::buildName(rest);
        case 'C':
            return CollectionDescTool::BuildName(parse<int32_t>(rest));
        case 'S':
            return BrekStoneDescTool::BuildName(parse<int32_t>(rest));
        default:
            // Uses the whole part and not the rest, so an unknown letter in front of a slash stays
            // in the text.
            return LocalData::ParseLocalizedString(HttpUtility::HtmlDecode(part));
    }
}

Values MailDescTool::ParseLocalizedString(std::string_view str) {
    if (str.empty()) return {};
    const std::string text = LanguageTable::ParseHtmlTag(str);
    Values values;
    for (const std::string_view part : split(text, ';')) {
        try {
            values.push_back(valueOf(part));
        } catch (const Exception&) {
            // A value that cannot be resolved stays as it was written. The others keep their
            // places, which matters because texts refer to them by number.
            values.emplace_back(part);
        }
    }
    return values;
}

std::string MailDescTool::Merge(std::span<const std::string> localizedTitle) {
    std::string merged;
    // Each value is followed by a space, the last one too: "a" and "b" give "a b ".
    for (const std::string& each : localizedTitle) merged += each + ' ';
    return merged;
}

// --- Texts with values ---

static std::string fill(std::string_view category, std::string_view key, const Values& values) {
    return LocalStringMgr::getFormat(category, key, std::vector<FormatArg>(values.begin(), values.end()));
}

static const StoreData* goodsOf(std::string_view storeId) {
    return Data::LoadedTable<StoreTable>().Get(storeId);
}

static std::string titleOf(const std::string& type, const Values& values) {
    const Text text = LocalStringMgr::getString("mailtitle", type, true);
    // A type without a title of its own shows its values instead.
    if (text.empty()) return MailDescTool::Merge(values);
    // A text without these two places is returned as it is, so it never goes through the
    // formatter.
    if (text->find("{0}") == std::string::npos && text->find("{1}") == std::string::npos) return text;
    try {
        return formatValues(text, std::vector<FormatArg>(values.begin(), values.end()));
    } catch (const FormatException&) {
        return text; // it has more places than there are values
    }
}

// The title of a mail from the operators. Its title and sender are stored with the first thing in it.
static std::string deliveryTitle(const MailSchema& mail, const Values& values) {
    const std::vector<MailRewardItem> rewards = mail.ParseMailReward();
    // Title and sender come from the first reward; with no reward, only the mail's own values are
    // left.
    if (rewards.empty()) return MailDescTool::Merge(values);
    const MailRewardItem& first = rewards.front();
    // From here the result depends on what the reward carries: a general title if it has none, the
    // title alone if it lacks a sender, and otherwise a text that joins both.
    if (first.title.empty()) return textOf("mailtitle", "Zarn.notitle");
    const std::string title = LocalData::ParseLocalizedString(first.title);
    if (first.sender.empty()) return title;
    const bool isDelivery = mail.type == static_cast<int32_t>(MailType::ThaiDelivery);
    return fill("mailtitle", isDelivery ? "ThaiDelivery.message" : "Zarn.message",
                {title, LocalData::ParseLocalizedString(first.sender)});
}

// "8/31", or nothing when it is no time in USec.
static std::string dayOf(std::string_view time) {
    uint32_t seconds = 0;
    return tryParse(time, seconds) ? TimeUtil::FromUSec(seconds).text("M/d") : "";
}

std::string MailDescTool::BuildTitle(const MailSchema& mail) {
    const MailType type{mail.type};
    std::string key = toText(type);
    Values values = ParseLocalizedString(mail.title);
    switch (type) {
        case MailType::StageUp:
            // The title is the name of the goods. If the store has no such row, the usual text for
            // the type is used.
            if (const StoreData* const goods = goodsOf(mail.reward)) return StoreDescTool::BuildName(*goods);
            break;
        case MailType::GuildJoinRejected:
            // Goes straight to the text, without the fallback to joined values that titleOf has.
            return fill("mailtitle", key, values);
        case MailType::QuestReward:
            return fill("mailtitle", key, {QuestDescTool::BuildTitle(mail.questId)});
        case MailType::DungeonReward:
            // Here the raw title is the id of a field, so the parsed values are not used.
            return fill("mailtitle", key, {FieldDescTool::buildFieldName(mail.title)});
        case MailType::GlobalFieldReward:
            // The day comes after the values from the title: with one value there, it fills {1}.
            values.push_back(dayOf(mail.chestid));
            break;
        case MailType::ThaiDelivery:
        case MailType::MelvekCoupon:
            return deliveryTitle(mail, values);
        case MailType::ExpiredInfo: // "P/Owl" has a text of its own
            // The letter is added to the key, so "P/Owl" selects the key that ends in P, while the
            // pet's name is already among the values. A title without a slash keeps the plain key.
            if (const auto parts = split(mail.title, '/'); parts.size() > 1) key += parts.front();
            break;
        default:
            break;
    }
    return titleOf(key, values);
}

// "638000000000000000/Ogre": when a guild has fought whom.
static std::string raidMessage(const std::string& type, std::string_view msg) {
    // Three empty values to start with, so that month, day and monster all have something to fill
    // their places when the message has no slash.
    Values values(3);
    const auto parts = split(msg, '/');
    if (parts.size() >= 2) {
        int64_t ticks = 0;
        // An unreadable time gives an empty message rather than a wrong date.
        if (!tryParse(parts[0], ticks)) return "";
        const DateTimeOffset date = TimeUtil::ConvertToDateTime(ticks);
        values = {toText(date.month()), toText(date.day()), MonsterDescTool::BuildName(parts[1])};
    }
    return fill("mailmsg", type + "2", values);
}

static std::string goodsMessage(const std::string& type, std::string_view storeId) {
    const StoreData* const goods = goodsOf(storeId);
    // The name goes into the middle of a sentence, so its tags are removed here and its line
    // breaks below. Unknown goods leave the place empty.
    std::string name = goods ? GUIHelper::RemoveTagOfText(StoreDescTool::BuildName(*goods)) : "";
    std::erase_if(name, [](char c) { return c == '\r' || c == '\n'; });
    return fill("mailmsg", type, {name});
}

std::string MailDescTool::BuildMessage(const MailSchema& mail) {
    const MailType type{mail.type};
    const std::string key = toText(type);
    const bool isExpiry = type == MailType::ExpiredInfo || type == MailType::ExpiredInitialCostume;
    // For the two expiry types the message is about the thing named in the title, so the values
    // are taken from there.
    Values values = ParseLocalizedString(isExpiry ? mail.title : mail.msg);
    switch (type) {
        case MailType::GuildRaidReward:
            return raidMessage(key, mail.msg);
        case MailType::Gift:
        case MailType::StoreMail:
        case MailType::StorePayments:
            return goodsMessage(key, mail.msg);
        case MailType::GlobalFieldReward:
            // Makes up for a missing value: after one value "BOSS" fills {1}, and with none it
            // fills {0}.
            if (values.size() <= 1) values.emplace_back("BOSS");
            break;
        case MailType::ThaiDelivery: {
            const std::vector<MailRewardItem> rewards = mail.ParseMailReward();
            // The message is stored with the first reward, as the title is; it is parsed like a
            // mail's own string and joined.
            return rewards.empty() ? "" : Merge(ParseLocalizedString(rewards.front().message));
        }
        case MailType::CastleBattleParticipantReward:
            // A title of "0" means that no message is shown; any other title goes into the text
            // unparsed.
            return mail.title == "0" ? "" : fill("mailmsg", key, {mail.title});
        default:
            break;
    }
    // Checked first, so a type without a text shows its values and not a failed lookup.
    return LocalStringMgr::hasString("mailmsg", key) ? fill("mailmsg", key, values) : Merge(values);
}

// --- What it gives ---

bool MailRewardItemDescTool::SetIcon_Point(RewardType pointType, int32_t count, IIconComponent& icon) {
    icon.SetPoint(pointType, count);
    // The four helpers return true so that SetIcon can pass their answer on: something was shown.
    return true;
}
bool MailRewardItemDescTool::SetIcon_Item(ItemType itemType, int32_t count, int32_t period,
                                          IIconComponent& icon) {
    icon.SetItem(itemType, count, period);
    return true;
}
bool MailRewardItemDescTool::SetIcon_Pet(const std::string& petType, int32_t count, int32_t period,
                                         IIconComponent& icon) {
    icon.SetPet(petType, count, period);
    return true;
}
bool MailRewardItemDescTool::SetIcon_Vehicle(const std::string& vehicleType, int32_t count, int32_t period,
                                             IIconComponent& icon) {
    icon.SetVehicle(vehicleType, count, period);
    return true;
}

bool MailRewardItemDescTool::SetIcon(const MailRewardItem& mailRewardItem, IIconComponent* icon) {
    namespace Kind = MailRewardItemTypeText;
    // False covers a missing icon, an unknown type and an unreadable id alike, so the caller
    // learns only that nothing was set.
    if (!icon) return false;
    const std::string& type = mailRewardItem.type;
    const int32_t count = mailRewardItem.getItemCount(), period = mailRewardItem.period;
    try {
        if (type == Kind::Point) return SetIcon_Point(mailRewardItem.getRewardType(), count, *icon);
        if (type == Kind::Pet) return SetIcon_Pet(mailRewardItem.id, count, period, *icon);
        if (type == Kind::Vehicle) return SetIcon_Vehicle(mailRewardItem.id, count, period, *icon);
        // These four kinds share the item table's numeric type. It is read before the icon is
        // touched, so an id that fails to convert leaves the icon as it was.
        if (type == Kind::Equip || type == Kind::Costume || type == Kind::Item || type == Kind::Material)
            return SetIcon_Item(mailRewardItem.getItemType(), count, period, *icon);
    } catch (const Exception&) { // its id should be a number
    }
    return false;
}

} // namespace game
