// What the server announces to all players. Each announcement also runs across the screen once.
#include "client/collections/CollectionDescTool.h"
#include "client/modes/BattleMenu.h"
#include "client/net/session/Session.h"
#include "client/news/NoticeDataManager.h"
#include "client/news/SystemMsgBuilder.h"
#include "client/social/systemlog/LogTexts.h"
#include "client/texts/FieldDescTool.h"
#include "client/texts/ItemDescTool.h"
#include "client/texts/MonsterDescTool.h"
#include "client/texts/PetDescTool.h"
#include "client/texts/VehicleDescTool.h"
#include "client/ui/windows/Ways.h"
#include "core/time/TimeStringUtil.h"
#include "data/collections/CollectionTable.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "messages/system/CharacterMsgs.h"
#include "messages/system/ServerMsgs.h"
#include "state/collections/GuideProgress.h"

namespace game {
namespace {

using namespace NetMsg;
using namespace LogTexts;

// Shows a message's text on the screen when the message is noticed. Derived classes supply that
// text in DoBuildString, and override DoClick or DoNoticed where a message needs more than the
// notice.
template <class T>
class AnnouncementBuilder : public SystemMsgBuiderT<T> {
protected:
    void DoNoticed(const T& msg) const override {
        const std::string text = this->DoBuildString(msg);
        NoticeDataManager* const notices = NoticeDataManager::Instance;
        // Nothing is shown while there is no NoticeDataManager, or when the text is empty. Since
        // line() gives an empty text for a key that the game lacks, leaving a text out silences
        // its announcement.
        if (notices && !text.empty()) notices->registerDirectMsgImmediately(text);
    }
    // Joins type and suffix with a dot, so that one message type can have several texts: with the
    // suffix "item" the key ends in ".item".
    static std::string keyOf(const T& msg, std::string_view suffix) {
        return std::string(msg.type()) + "." + std::string(suffix);
    }
};

// --- What players have done. A click leads to who did it ---

template <class T>
class AchievementBuilder : public AnnouncementBuilder<T> {
protected:
    // T needs a card named avt. Messages that carry a killer instead derive from
    // AnnouncementBuilder and bring a DoClick of their own. With a null card the click does
    // nothing.
    void DoClick(const T& msg) const override { showPlayer(msg.avt); }
};

class GetItemBuilder : public AchievementBuilder<GetItem> {
    std::string DoBuildString(const GetItem& msg) const override {
        return line(msg.type(),
                    {nameOf(msg.avt), ItemDescTool::BuildNameWithStrengthen(msg.itemType, msg.strengthen)});
    }
};

class ItemStrengthenBuilder : public AchievementBuilder<ItemStrengthen> {
    // The strengthening is an argument of its own here, {2}, while GetItemBuilder has it built
    // into the name.
    std::string DoBuildString(const ItemStrengthen& msg) const override {
        return line(msg.type(),
                    {nameOf(msg.avt), ItemDescTool::BuildName(msg.itemType, true), msg.strengthen});
    }
};

class GetPetVehicleBuilder : public AchievementBuilder<GetPetVehicle> {
    std::string DoBuildString(const GetPetVehicle& msg) const override {
        using Method = GetPetVehicle::GetMethod;
        // The method decides whether typeSid is named as a pet or as a vehicle. A new way to get a
        // pet must be added here, or its sid would be looked up among the vehicles.
        const bool isPet = msg.getMethod == Method::NormalPet || msg.getMethod == Method::CombinePet;
        return line(keyOf(msg, toText(msg.getMethod)),
                    {nameOf(msg.avt), msg.grade,
                     isPet ? PetDescTool::buildName(msg.typeSid.get())
                           : VehicleDescTool::buildName(msg.typeSid.get())});
    }
};

class GetCollectionBuilder : public AchievementBuilder<GetCollection> {
    std::string DoBuildString(const GetCollection& msg) const override {
        const CollectionData* const collection = Data::CollectionTable()->Get(msg.collectionId);
        // The type is read from the collection below, so there must be one; without a character
        // the line would have no name. In both cases the empty text keeps DoNoticed from showing
        // anything.
        if (!collection || !msg.avt) return "";
        return line(msg.type(), {nameOf(msg.avt), CollectionDescTool::BuildTypeName(collection->type),
                                 CollectionDescTool::BuildName(msg.collectionId)});
    }
};

class InfTowerScoreBuilder : public AchievementBuilder<InfTowerScore> {
    std::string DoBuildString(const InfTowerScore& msg) const override {
        return line(msg.type(), {nameOf(msg.avt), msg.stage});
    }
};

class PkNotifyBuilder : public AnnouncementBuilder<PkNotify> {
    std::string DoBuildString(const PkNotify& msg) const override {
        return line(msg.type(), {nameOf(msg.killer), nameOf(msg.victim)});
    }
    void DoClick(const PkNotify& msg) const override { showPlayer(msg.killer); }
};

class FieldBossKilledBuilder : public AnnouncementBuilder<FieldBossKilledNotify> {
    std::string DoBuildString(const FieldBossKilledNotify& msg) const override {
        std::string items;
        for (const ItemType item : msg.items) {
            // The comma goes in only once there is something before it: items A and B give "A, B".
            items += (items.empty() ? "" : ", ") + ItemDescTool::BuildName(item, true);
        }
        // The list is passed in both cases, empty for "noitem", so the arguments keep their
        // numbers in either text.
        return line(keyOf(msg, msg.items.empty() ? "noitem" : "item"),
                    {nameOf(msg.killer), FieldDescTool::buildFieldName(msg.fieldId.get()),
                     MonsterDescTool::BuildName(msg.bossType), items});
    }
    void DoClick(const FieldBossKilledNotify& msg) const override { showPlayer(msg.killer); }
};

// --- What begins or ends ---

std::string timeTo(uint32_t end) {
    return TimeStringUtil::GetRemainTimeString(end, TimeStringUtil::fmtStr.plain, true);
}

class DungeonScheduleBuilder : public AnnouncementBuilder<DungeonSchedule> {
    std::string DoBuildString(const DungeonSchedule& msg) const override {
        return line(keyOf(msg, msg.evt.get()),
                    {FieldDescTool::buildFieldName(msg.fieldId.get()), timeTo(msg.time)});
    }
    void DoClick(const DungeonSchedule& msg) const override {
        const FieldData* const field = Data::FieldTable()->Get(msg.fieldId.get());
        if (!field) return;
        const BattleType type = field->type;
        // Fields of other types are announced too, but a click on them does nothing.
        if (type == BattleType::Arena || type == BattleType::ShowDown_Single ||
            type == BattleType::WorldBoss) {
            BattleMenu::Open(type, {});
        }
    }
};

class FieldBossScheduleBuilder : public AnnouncementBuilder<FieldBossSchedule> {
    std::string DoBuildString(const FieldBossSchedule& msg) const override {
        return line(keyOf(msg, msg.evt.get()),
                    {MonsterDescTool::BuildName(msg.raceType),
                     FieldDescTool::buildFieldName(msg.fieldId.get()), timeTo(msg.time)});
    }
};

class EventScheduleBuilder : public AnnouncementBuilder<EventSchedule> {
    std::string DoBuildString(const EventSchedule& msg) const override {
        // The event goes into the key, so each one has a text of its own; the only argument is
        // empty.
        return line(keyOf(msg, msg.evt.get()), {""});
    }
};

class SeasonPhaseBuilder : public AnnouncementBuilder<SeasonPhaseNotify> {
    std::string DoBuildString(const SeasonPhaseNotify& msg) const override {
        // The key is made of content type and phase, not of the message type as keyOf would do. A
        // pair without a text gives an empty line, and so no notice.
        return line(
            format("{0}.{1}", msg.contentType, msg.phase),
            {TimeStringUtil::GetRemainTimeString(msg.phaseEndSec, TimeStringUtil::fmtStr.remainToEnd, true)});
    }
    void DoClick(const SeasonPhaseNotify& msg) const override {
        constexpr Way guild{"GuildWindow", ContentLockType::Guild};
        if (msg.contentType == ContentType::Battle_Castle) leadTo(guild, std::string("castlebattle"));
        if (msg.contentType == ContentType::Battle_GuildPvP) leadTo(guild, std::string("pvp"));
    }
    void DoNoticed(const SeasonPhaseNotify& msg) const override {
        // This override replaces the one of the base, so it has to call that one for the notice to
        // appear.
        AnnouncementBuilder::DoNoticed(msg);
        TeamInfo* const team = Session::getTeamInfo();
        // This part runs even if the phase has no text to show. The guide's seed data is updated
        // for the new phase before GuideProgress begins it, and both steps need a TeamInfo.
        if (team && msg.contentType == ContentType::FieldGuide) {
            FieldGuideInfo::UpdateSeedData(msg.phase, FieldGuideInfo::AddCntLimit, team->level());
            GuideProgress::begin(*team, {msg.phase, msg.phaseEndSec});
        }
    }
};

// Each builder class above has one object here. Nothing in this file uses them by name, so they
// can take effect only through their construction; a new builder needs an object too. They are
// built during static initialization, whose order across source files is not fixed, so a builder
// must not count on objects of other files.
const GetItemBuilder getItem;
const ItemStrengthenBuilder itemStrengthen;
const GetPetVehicleBuilder getPetVehicle;
const GetCollectionBuilder getCollection;
const InfTowerScoreBuilder infTowerScore;
const PkNotifyBuilder pk;
const FieldBossKilledBuilder fieldBossKilled;
const DungeonScheduleBuilder dungeonSchedule;
const FieldBossScheduleBuilder fieldBossSchedule;
const EventScheduleBuilder eventSchedule;
const SeasonPhaseBuilder seasonPhase;

} // namespace
} // namespace game
