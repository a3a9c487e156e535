#include "messages/base/NetMsgDispatcher.h"

#include "core/generic/Type.h"
#include "core/log/Logger.h"

namespace game {

class NetMsgDispatcher::Running {
public:
    explicit Running(NetMsgDispatcher& dispatcher) : dispatcher_(dispatcher) { ++dispatcher_.running_; }
    ~Running() {
        if (--dispatcher_.running_ == 0 && !dispatcher_.replaced_.empty()) dispatcher_.replaced_.clear();
    }

private:
    NetMsgDispatcher& dispatcher_;
};

void NetMsgDispatcher::set(const std::type_info& type, std::unique_ptr<IMsgHandler> handler) {
    std::unique_ptr<IMsgHandler>& place = handlers_[type];
    if (place) {
        Logger::Error(format("[{0}] msg handler already exists", Type::named(type).fullName));
        if (running_ > 0) replaced_.push_back(std::move(place));
    }
    place = std::move(handler);
}

void NetMsgDispatcher::HandleMsg(const ISyncObjectNullable& msg) {
    const auto found = handlers_.find(typeid(msg));
    if (found == handlers_.end()) return;
    const Running running(*this);
    found->second->HandleMsg(static_cast<const NetMsgResult&>(msg)); // only such classes have handlers
}

} // namespace game
