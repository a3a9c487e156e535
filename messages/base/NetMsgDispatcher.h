#pragma once

#include <functional>
#include <memory>
#include <typeindex>
#include <unordered_map>

#include "core/generic/Exception.h"
#include "messages/base/NetMsgResult.h"

namespace game {

class IMsgHandler {
public:
    virtual ~IMsgHandler() = default;
    // Throws InvalidCastException for a message of another class than the handler's.
    virtual void HandleMsg(const NetMsgResult& msg) = 0;
};

template <std::derived_from<NetMsgResult> T>
class MsgHandler : public IMsgHandler {
public:
    void HandleMsg(const NetMsgResult& msg) override {
        // The dispatcher only brings objects of exactly this class, so the costly cast is for all others.
        if (typeid(msg) == typeid(T)) return OnMsg(static_cast<const T&>(msg));
        const T* derived = dynamic_cast<const T*>(&msg);
        if (!derived) throw InvalidCastException("The message is of another class than its handler's");
        OnMsg(*derived);
    }
    virtual void OnMsg(const T& msg) = 0;
};

template <std::derived_from<NetMsgResult> T>
class MsgHandlerAction final : public MsgHandler<T> {
public:
    explicit MsgHandlerAction(std::function<void(const T&)> action) : action_(std::move(action)) {}
    void OnMsg(const T& msg) override {
        if (action_) action_(msg);
    }

private:
    const std::function<void(const T&)> action_;
};

// Brings received messages to the one handler of their class. For one thread.
class NetMsgDispatcher {
public:
    // Takes the place of the class's earlier handler, if any, which is logged. While a handler runs it may
    // replace itself, and destroy the dispatcher.
    template <std::derived_from<NetMsgResult> T>
    void SetHandler(std::function<void(const T&)> callback) {
        set(typeid(T), std::make_shared<MsgHandlerAction<T>>(std::move(callback)));
    }

    // Does nothing for a class without a handler. Handlers of its base classes are not asked.
    void HandleMsg(const ISyncObjectNullable& msg);

private:
    // By the place of the class's name, which the program has once, not by its text.
    struct PlaceHash {
        std::size_t operator()(std::type_index type) const { return std::hash<const void*>()(type.name()); }
    };

    void set(const std::type_info& type, std::shared_ptr<IMsgHandler> handler);

    std::unordered_map<std::type_index, std::shared_ptr<IMsgHandler>, PlaceHash> handlers_;
};

} // namespace game
