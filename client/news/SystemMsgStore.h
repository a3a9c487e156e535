#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "client/app/modules/ModuleBase.h"
#include "client/news/SystemMsgBuilder.h"
#include "core/generic/Event.h"
#include "state/chat/ChatHistoryList.h"

namespace game {

// An entry of the log. A message of a class that players cannot see has no text and no icon, and does
// nothing.
class SystemMsgContainer {
public:
    using Msg = std::shared_ptr<const NetMsg::SystemMsgBase>; // never null

    explicit SystemMsgContainer(Msg message, uint32_t time = 0); // 0: of now

    const Msg msg;
    const uint32_t Time; // USec

    std::string BuildString() const;
    bool SetImage(Image* image) const; // false for no icon
    void OnClick() const;
    void OnNoticed() const; // it is new

    static const SystemMsgBuilderBase* GetBuilder(std::string_view type); // null for a class without one
};

// The latest 200 messages of one log, as long as the player stays signed in.
class SystemMsgLog {
public:
    virtual ~SystemMsgLog() = default;
    using Entry = std::shared_ptr<const SystemMsgContainer>;

    int32_t GetCount() const { return logs_.Count(); }
    Entry GetAt(int32_t idx) const { return logs_.GetAt02(idx); } // 0 is the oldest one. Null for none
    void clear() { logs_.Clear(); }
    // A message of a class that players cannot see is left out. Without a time it is of now.
    void add(std::shared_ptr<const NetMsg::SystemMsgBase> msg, uint32_t time);

    Event<const SystemMsgContainer&> onLogAdded;

private:
    ChatHistoryList<const SystemMsgContainer> logs_;
};

// What has happened to the character, and what the server announces to all:
//
//     SystemMsgStore::Add(std::make_shared<LocalEnterBattleStateLog>(fieldId));
//
// Without the module nothing is kept.
class SystemMsgStore : public ModuleBase<SystemMsgStore>, public SystemMsgLog {
public:
    static void Add(std::shared_ptr<const NetMsg::SystemMsgBase> msg) {
        if (Instance) Instance->add(std::move(msg), 0);
    }
    static void OnClear() {
        if (Instance) Instance->clear();
    }
    Routine DoInit(TaskToken) override { co_return; }
    void DoRelease() override {}
    void OnLogOut() override { clear(); }
};

// Whom the character has killed, and who has killed it.
class PvpSystemMsgStore : public ModuleBase<PvpSystemMsgStore>, public SystemMsgLog {
public:
    static void Add(std::shared_ptr<const NetMsg::SystemMsgBase> msg, uint32_t time = 0) {
        if (Instance) Instance->add(std::move(msg), time);
    }
    static void OnClear() {
        if (Instance) Instance->clear();
    }
    Routine DoInit(TaskToken) override { co_return; }
    void DoRelease() override {}
    void OnLogOut() override { clear(); }
};

} // namespace game
