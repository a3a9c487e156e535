#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "client/app/modules/ModuleBase.h"
#include "core/generic/Event.h"
#include "messages/battle/BattleStatusTime.h"

namespace game {

// The battles that are held at certain times: what begins, runs or ends now. It knows
// the opening hours of fields itself, and the server tells the rest. When one begins, players get a notice.
class BattleStatusTimes : public ModuleBase<BattleStatusTimes> {
public:
    using Info = NetMsg::BattleStatusTime::Info;

    // What the server tells ends at a moment (USec). Of all else the times count from now: in seconds, but
    // for bosses of the world and fields of several servers in minutes.
    static const std::map<ContentType, Info>& timeInfos() { return timeInfos_; }
    static int32_t GetCount() { return static_cast<int32_t>(timeInfos_.size()); }
    static Event<> changed; // it was looked at anew, as every 5 seconds

    void AddTimeInfo(const Info& info); // the server has told it by itself
    void Refresh();                     // a boss of the field has fallen: is there another one?

    Routine DoInit(TaskToken) override { co_return; }
    void DoRelease() override { forget(); }
    void OnBattleStageInit(const FieldData&) override { Refresh(); }
    void OnLogOut() override { forget(); }
    void onFrame() override;

private:
    void UpdateStatus();
    void UpdateRequestInfo();
    void UpdateLocalDatas();
    void RequestServerInfo();
    void tellBegun();
    void forget();

    static constexpr int32_t requestTimeDelay = 10; // seconds, to which chance adds as many at most

    inline static std::map<ContentType, Info> timeInfos_;
    std::map<ContentType, Info> server_timeInfos_;
    double lastRequestedTime_ = 0, oldTime_ = 0; // on the clock of the frames
    bool knowsRunning_ = false;
    std::vector<std::string> running_, told_; // fields: that are open, and of the last notice
};

} // namespace game
