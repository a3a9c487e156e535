#pragma once

#include <memory>
#include <typeindex>
#include <unordered_map>

#include "client/net/Network.h"
#include "messages/base/NetMsgResult.h"

namespace game {

// Brings messages to the operations that asked for their class. One whose owner is destroyed is not called.
class PacketHandler {
public:
    class IHandler {
    public:
        virtual ~IHandler() = default;
        virtual void OnMsg(const NetMsgResult& message) = 0;
        virtual bool isSame(const IHandler& other) const = 0;
    };
    template <class T, class Owner>
    class Handler;

    // Calls `operation` for each message of class T. Does nothing when it was added before.
    template <class T, class Owner>
    void Add(Owner* owner, void (Owner::*operation)(const T&)) {
        add(typeid(T), std::make_shared<Handler<T, Owner>>(owner, operation));
    }
    template <class T, class Owner>
    void Remove(Owner* owner, void (Owner::*operation)(const T&)) {
        remove(typeid(T), Handler<T, Owner>(owner, operation));
    }
    // Passes a message on. An exception from a handler reaches the caller, and the handlers after it do not
    // get the message.
    void OnMsg(const NetMsgResult& message);

private:
    void add(const std::type_info& type, std::shared_ptr<IHandler> handler);
    void remove(const std::type_info& type, const IHandler& handler);

    std::unordered_map<std::type_index, ReceiverList<std::shared_ptr<IHandler>>> handlers_;
};

template <class T, class Owner>
class PacketHandler::Handler final : public IHandler {
public:
    using Operation = void (Owner::*)(const T&);
    Handler(Owner* owner, Operation operation) : owner_(owner), operation_(operation) {}

    void OnMsg(const NetMsgResult& message) override {
        if (owner_) (owner_.get()->*operation_)(static_cast<const T&>(message));
    }
    bool isSame(const IHandler& other) const override {
        const auto* same = dynamic_cast<const Handler*>(&other);
        return same && same->owner_.get() == owner_.get() && same->operation_ == operation_;
    }

private:
    const Ref<Owner> owner_;
    const Operation operation_;
};

} // namespace game
