/*
 * Turns the reward text of a mail into a RewardInfo that can be shown or given. ParseReward is the
 * way in: it keeps the result, and readReward picks a reader by the mail's type, for a store key,
 * for the operators' list of elements or for a serialized RewardInfo. Operators' elements pass one
 * by one through DoConvertToRewardInfo, which adds each to a shared target. The same conversion is
 * open to callers without a mail through exConvertToRewardInfo.
 */
#include "records/mail/MailSchema.h"

#include "core/ids/Uid.h"
#include "core/json/JsonSerialize.h"
#include "core/log/Logger.h"
#include "core/random/MersenneTwister.h"
#include "core/text/Format.h"
#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/rewards/RewardTable.h"
#include "data/store/StoreTable.h"
#include "records/base/DbTable.h"
#include "records/events/EventDataSchema.h"
#include "records/mail/MailRewardItem.h"
#include "records/quests/QuestScrollSchema.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/RewardInfoCreator.h"
#include "state/rewards/RewardInfoHelper.h"
#include "state/rewards/RewardInfoUtil.h"
#include "state/rewards/StoreRewardInfoCreator.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

uint8_t parseByte(std::string_view text) {
    // Keeps the low 8 bits: "12" gives 12, but "300" gives 44.
    return static_cast<uint8_t>(MailSchema::ParseInt(text));
}

uint32_t periodEnd(const MailRewardItem& element) {
    // 0 stands for no end.
    if (element.period < 1) return 0;
    // Widened before multiplying: 30000 days are 2,592,000,000 seconds, too many for an int32_t.
    return IPeriodItemUtil::endAfter(int64_t{element.period} * TimeUtil::Const_SecPerDay);
}

// Makes one item with a new unique id, whatever the element's count says.
std::shared_ptr<ItemSchema> createItem(const MailRewardItem& element, uint64_t ownerId) {
    auto item = std::make_shared<ItemSchema>(Uid::genUnique(), ownerId);
    item->type = MailSchema::ParseInt(element.id);
    item->strengthen = parseByte(element.strengthen);
    item->optionSlotGrade = parseByte(element.optionSlotNum);
    item->tier = parseByte(element.tier);
    item->option0 = MailSchema::ParseInt(element.option0);
    item->option1 = MailSchema::ParseInt(element.option1);
    item->option2 = MailSchema::ParseInt(element.option2);
    item->option3 = MailSchema::ParseInt(element.option3);
    item->periodEndTime = periodEnd(element);
    if (element.isevent) {
        item->SetFlag(ItemFlag::Belong);
        item->SetFlag(ItemFlag::NoTrade);
        item->SetFlag(ItemFlag::NoImprint);
    }
    return item;
}

// A pet or a vehicle.
template <class T>
std::shared_ptr<T> createAnimal(const MailRewardItem& element, uint64_t ownerId) {
    // The id is passed on as text, being the key of a pet or vehicle and not a number.
    auto animal = std::make_shared<T>(Uid::genUnique(), ownerId, element.id);
    animal->periodEndTime = periodEnd(element);
    return animal;
}

// Leaves out rows that are null, as the binary form does. A damaged text may hold such.
template <class... Rows>
void removeAbsent(Maybe<Rows>&... lists) {
    const auto remove = [](auto& list) {
        // Lists that are absent stay so, since edit() would make them present.
        if (list.present()) std::erase(list.edit(), nullptr);
    };
    (remove(lists), ...);
}

void addDraws(const MailRewardItem& element, RewardInfo& target) {
    const auto* const table = Data::GetTable<RewardTable>();
    // An unknown reward row gives nothing and is not logged.
    const RewardData* const preset = table ? table->Get(element.id) : nullptr;
    if (!preset) return;
    // Draws anew each time and merges the results, so a count of 3 can bring three different
    // rewards. A count of 0, or one that cannot be read, brings none.
    for (int32_t i = element.getItemCount(); i > 0; --i) {
        const auto drawn = RewardInfoCreator::createRewardInfoNoTeam(
            MersenneTwister::instance, -1, RewardInfoCreator::BonusInfo::Null, preset, 0);
        target.Merge(drawn.get());
    }
}

} // namespace

MailCategoryType MailSchema::categoryType() const {
    const MailType mailType{type};
    const bool ofGuild = mailType == MailType::GuildMessage || mailType == MailType::GuildRaidReward;
    return ofGuild ? MailCategoryType::Guild : MailCategoryType::General;
}

std::shared_ptr<RewardInfo> MailSchema::ParseReward(const TeamInfo& teamInfo) {
    // Reading may draw at random and create unique ids, so a second reading could differ from the
    // first; the cache makes repeated calls agree. It also means that a later change of reward,
    // type or teamInfo has no effect. A null result is not remembered and is read again. Callers
    // share the one object.
    if (!_cachedRewardInfo) _cachedRewardInfo = readReward(teamInfo);
    return _cachedRewardInfo;
}

std::shared_ptr<RewardInfo> MailSchema::readReward(const TeamInfo& teamInfo) const {
    if (reward.empty()) return nullptr;
    switch (MailType{type}) {
        case MailType::StageUp:
            // Here the reward text is the key of a store entry.
            return readStoreReward(teamInfo);
        case MailType::ThaiDelivery:
        case MailType::OperationTool:
        case MailType::MelvekCoupon: {
            const std::vector<MailRewardItem> elements = ParseMailReward();
            // A list whose elements bring nothing still gives an empty RewardInfo, not null.
            return elements.empty() ? nullptr : convertToRewardInfo(elements, teamId);
        }
        default:
            return readRewardInfo();
    }
}

std::shared_ptr<RewardInfo> MailSchema::readStoreReward(const TeamInfo& teamInfo) const {
    const auto* const table = Data::GetTable<StoreTable>();
    const StoreData* const entry = table ? table->Get(reward) : nullptr;
    if (!entry) return nullptr;
    std::shared_ptr<RewardInfo> info = StoreRewardInfoCreator::Create(teamInfo, *entry, 1, Platform::Exe);
    // An entry that gives nothing counts as no reward at all.
    return RewardInfoUtil::IsEmpty(info.get(), RewardFlag::All) ? nullptr : info;
}

std::shared_ptr<RewardInfo> MailSchema::readRewardInfo() const {
    std::shared_ptr<RewardInfo> info = JsonSerialize::deserializeFromJson<RewardInfo>(reward);
    if (!info) return nullptr;
    removeAbsent(info->items, info->materials, info->questScroll, info->vehicles, info->pets);
    if (info->contentOpen.present()) removeAbsent(info->contentOpen.edit().eventSchemas);
    // Moves crystals out of the points and into the crystal reward, which also carries the mail's
    // title. They must be removed from the points afterwards, or 50 crystals would be there twice.
    const int64_t crystal = info->points->Get(RewardType::Crystal);
    if (crystal > 0) {
        info->SetCrystalReward(Platform::Character, crystal, title);
        info->points.edit().Remove(RewardType::Crystal);
    }
    return info;
}

std::vector<MailRewardItem> MailSchema::ParseMailReward() const {
    // The first character decides: '[' starts a list, other text is read as a single element.
    if (reward->starts_with('[')) return JsonSerialize::deserializeListFromJson<MailRewardItem>(reward);
    std::vector<MailRewardItem> elements;
    const auto element =
        reward.empty() ? nullptr : JsonSerialize::deserializeFromJson<MailRewardItem>(reward);
    // Text that yields no element leaves the list empty, which readReward takes for no reward.
    if (element) elements.push_back(std::move(*element));
    return elements;
}

std::shared_ptr<RewardInfo> MailSchema::convertToRewardInfo(const std::vector<MailRewardItem>& elements,
                                                            uint64_t ownerId) const {
    auto info = std::make_shared<RewardInfo>();
    for (const MailRewardItem& element : elements) DoConvertToRewardInfo(element, ownerId, *info);
    return info;
}

std::shared_ptr<RewardInfo> MailSchema::convertToRewardInfo(const MailRewardItem& element,
                                                            uint64_t ownerId) const {
    auto info = std::make_shared<RewardInfo>();
    DoConvertToRewardInfo(element, ownerId, *info);
    return info;
}

std::shared_ptr<RewardInfo> MailSchema::exConvertToRewardInfo(const MailRewardItem& element,
                                                              uint64_t ownerId) {
    // A default mail stands in, so its type and not that of a real mail decides how crystals are
    // booked.
    return MailSchema().convertToRewardInfo(element, ownerId);
}

// Adds to the target without clearing it, which lets several elements gather in one RewardInfo.
void MailSchema::DoConvertToRewardInfo(const MailRewardItem& element, uint64_t ownerId,
                                       RewardInfo& target) const {
    namespace Kind = MailRewardItemTypeText;
    const Text& kind = element.type;
    if (kind == Kind::Point) {
        addPoints(element, target);
    } else if (kind == Kind::Pet) {
        target.pets.edit().push_back(createAnimal<PetSchema>(element, ownerId));
    } else if (kind == Kind::Vehicle) {
        target.vehicles.edit().push_back(createAnimal<VehicleSchema>(element, ownerId));
    } else if (kind == Kind::Reward) {
        addDraws(element, target);
    } else if (kind == Kind::Equip || kind == Kind::Costume || kind == Kind::Item) {
        target.items.edit().push_back(createItem(element, ownerId));
    } else if (kind == Kind::Material) {
        target.materials.edit().push_back(
            std::make_shared<MaterialSchema>(ownerId, ParseInt(element.id), element.getItemCount()));
    } else if (kind != Kind::Message && kind != Kind::Mail) {
        // An unknown type is logged and skipped; the elements after it are still converted.
        Logger::Error(format("invalid mail reward type {0} {1} {2}", ownerId, kind, element.id));
    }
}

void MailSchema::addPoints(const MailRewardItem& element, RewardInfo& target) const {
    target.points.edit(); // there are some, also when crystals go elsewhere
    // Does not throw for a bad id, unlike MailRewardItem::getRewardType; it becomes kind 0.
    const RewardType kind{ParseInt(element.id)};
    const int32_t amount = element.getItemCount();
    if (kind == RewardType::Crystal) {
        // The mail's type determines the platform that the crystals are booked under.
        const bool delivered = MailType{type} == MailType::ThaiDelivery;
        // Uses the element's title, while readRewardInfo uses that of the mail.
        target.SetCrystalReward(delivered ? Platform::Exe : Platform::Character, amount, element.title);
    } else {
        RewardInfoHelper::addRewardPoint(target, RewardInfoCreator::BonusInfo::Null, kind, amount);
    }
}

int32_t MailSchema::ParseInt(std::string_view text) {
    int32_t number = 0;
    // The result can be ignored because a failure counts as 0: "7" gives 7, "abc" gives 0.
    tryParse(text, number);
    return number;
}

DbTable MailSchema::dbTable() {
    DbTable table = TeamUniqueElementSchemaBase::dbTable();
    // The reward is stored as text, so its serialized form has to fit into this column.
    table.columnTypes["reward"] = "varchar(3000)";
    return table;
}

// The parsed reward is not sent; a receiver builds it from type and reward with ParseReward.
void MailSchema::doSync(ISynchronizer& s) {
    s.sync("type", type);
    s.sync("title", title);
    s.sync("msg", msg);
    s.sync("reward", reward);
    s.sync("chestid", chestid);
    s.sync("questId", questId);
    s.sync("createSec", createSec);
    s.sync("expireSec", expireSec);
    s.sync("deliverySid", deliverySid);
}

} // namespace game
