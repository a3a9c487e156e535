#pragma once

#include <string>

#include "messages/system/SystemMsgBase.h"

namespace game {

class Image;

// How players see the messages of one class. Each class has one, which lives as long as the program:
//
//     class PkNotifyBuilder : public SystemMsgBuiderT<NetMsg::PkNotify> {
//         std::string DoBuildString(const NetMsg::PkNotify& msg) const override { ... }
//     };
//     const PkNotifyBuilder kills;
//
// SystemMsgContainer::GetBuilder finds it.
class SystemMsgBuilderBase {
public:
    // Rich text, of the moment in which it is asked for. Empty when the game has none.
    virtual std::string BuildString(const NetMsg::SystemMsgBase& msg) const = 0;
    virtual void OnClick(const NetMsg::SystemMsgBase& msg) const = 0;
    virtual bool SetImage(const NetMsg::SystemMsgBase& msg, Image* image) const = 0; // false for no icon
    virtual void OnNoticed(const NetMsg::SystemMsgBase& msg) const = 0;              // it is new

protected:
    explicit SystemMsgBuilderBase(const char* type);
    ~SystemMsgBuilderBase() = default;
};

template <class T>
class SystemMsgBuiderT : public SystemMsgBuilderBase {
public:
    SystemMsgBuiderT() : SystemMsgBuilderBase(T().type()) {}

    std::string BuildString(const NetMsg::SystemMsgBase& msg) const final { return DoBuildString(as(msg)); }
    void OnClick(const NetMsg::SystemMsgBase& msg) const final { DoClick(as(msg)); }
    bool SetImage(const NetMsg::SystemMsgBase& msg, Image* image) const final {
        return DoSetImage(as(msg), image);
    }
    void OnNoticed(const NetMsg::SystemMsgBase& msg) const final { DoNoticed(as(msg)); }

protected:
    virtual std::string DoBuildString(const T& msg) const = 0;
    virtual void DoClick(const T&) const {}
    virtual bool DoSetImage(const T&, Image*) const { return false; }
    virtual void DoNoticed(const T&) const {}

private:
    static const T& as(const NetMsg::SystemMsgBase& msg) { return dynamic_cast<const T&>(msg); }
};

} // namespace game
