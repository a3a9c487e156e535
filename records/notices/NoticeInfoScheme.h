#pragma once

#include "core/containers/Maybe.h"
#include "core/generic/Enum.h"
#include "records/base/SchemaBase.h"
#include "sync/ISynchronizer.h"

namespace game {

GAME_ENUM(NoticeType, None, DirectMsg, Notice, Event)

// Where a tap on a notice leads.
GAME_ENUM(NoticeEventAction, None, NoAction, Store = 100, Store_Package, Store_Costume, Store_Crystal,
          Store_Gold, Store_Summon, Store_Consumption, Store_Arena)

// What the operators tell all players. Times are in USec.
class NoticeInfoScheme : public SchemaBase {
public:
    uint64_t uid = 0;
    NoticeType type = NoticeType::None;
    Text title;
    Text contents; // a text, or the address of an image
    NoticeEventAction eventAction = NoticeEventAction::None;
    uint32_t startTime = 0;
    uint32_t endTime = 0;
    uint32_t repeatCount = 0; // how often it is shown in a row
    uint32_t repeatTerm = 0;  // minutes until it is shown again, 0 for never
    int32_t viewOrder = 0;

    bool isDirectMsg() const { return type == NoticeType::DirectMsg; }
    bool isNoticeMsg() const { return type == NoticeType::Notice; }
    bool isEventMsg() const { return type == NoticeType::Event; }
    bool isWebImage() const { return contents->find("http") != std::string::npos; }

protected:
    void doSync(ISynchronizer& s) override {
        s.sync("uid", uid);
        s.syncenum("type", type);
        s.sync("title", title);
        s.sync("contents", contents);
        s.syncenum("eventAction", eventAction);
        s.sync("startTime", startTime);
        s.sync("endTime", endTime);
        s.sync("repeatCount", repeatCount);
        s.sync("repeatTerm", repeatTerm);
        s.sync("viewOrder", viewOrder);
    }
};

} // namespace game
