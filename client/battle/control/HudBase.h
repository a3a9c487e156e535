#pragma once

#include "client/assets/text/LocalStringMgr.h"
#include "client/battle/control/UIFollowTarget.h"

namespace game {

template <class T = void>
class HudBase;

// What stands over a view of a battle. The view makes it, and destroys it before it goes.
template <>
class HudBase<> : public UIFollowTargetHandlerBase, public LocalStringMgr::IInvalidate {
public:
    virtual void destroy();

    bool isActive() const override { return object()->activeSelf(); }
    void Invalidate() override {} // its view has changed, or the language
    void onDestroy() override;

protected:
    void init(const std::string& typeName, const std::string& viewName);
};

// The same for one class of views: `class FlagHud : public HudBase<FlagProxy>`.
template <class T>
class HudBase : public HudBase<> {
public:
    T* proxy() const { return proxy_; } // none before init and after destroy

    // Once, when it was made.
    virtual void init(T& proxy) {
        proxy_ = &proxy;
        HudBase<>::init(Type::named(typeid(T)).name, proxy.getName());
    }
    void destroy() override {
        proxy_ = nullptr;
        HudBase<>::destroy();
    }

private:
    Ref<T> proxy_;
};

} // namespace game
