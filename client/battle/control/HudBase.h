#pragma once

#include <string>

#include "client/assets/text/LocalStringMgr.h"
#include "client/battle/control/UIFollowTarget.h"
#include "core/generic/Type.h"

namespace game {

// What stands over a view of the class T. The view makes it, calls init once, and destroys it before it goes.
template <class T>
class HudBase : public UIFollowTargetHandlerBase, public LocalStringMgr::IInvalidate {
public:
    T* proxy() const { return proxy_; } // none outside of that

    virtual void init(T& proxy) {
        proxy_ = &proxy;
        object()->name = "[" + Type::named(typeid(T)).name + "]" + proxy.getName();
        LocalStringMgr::RegisterInvalidator(this);
        setShouldShow(true);
    }
    virtual void destroy() {
        proxy_ = nullptr;
        UIFollowTarget::StopFollow(*this);
        object()->destroy();
    }

    bool isActive() const override { return object()->activeSelf(); }
    void Invalidate() override {} // its view has changed, or the language

    void onDestroy() override {
        LocalStringMgr::UnregisterInvalidator(this);
        UIFollowTargetHandlerBase::onDestroy();
    }

private:
    Ref<T> proxy_;
};

} // namespace game
