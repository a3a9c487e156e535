#pragma once

#include "client/assets/text/LocalStringMgr.h"
#include "client/battle/huds/UIFollowTarget.h"
#include "client/battle/presentation/pools/UITemplatePool.h"

namespace game {

template <class T = void>
class HudBase;

// An element of the interface that stands over a view of a battle, such as a name. The view makes it, and
// must destroy it before it ends itself. A pool then keeps the element for the next view of that class.
template <>
class HudBase<> : public UIFollowTargetHandlerBase, public LocalStringMgr::IInvalidate {
public:
    // Takes one from the pool and puts it over the view. None when there is no interface.
    template <class Hud, class View>
    static Hud* create(View& view, const ResourcePath& path) {
        SceneObject* const parent = root();
        Hud* const made = parent ? UITemplatePool::getPoolObject<Hud>(path, parent).get() : nullptr;
        if (made) made->init(view);
        return made;
    }
    virtual void destroy();

    bool isActive() const override { return object()->activeSelf(); }
    void Invalidate() override {} // called when the view or the language has changed
    void onDestroy() override;

protected:
    void init(const std::string& typeName, const std::string& viewName);

private:
    static SceneObject* root();
};

// What stands over one class of views: `class FlagHud : public HudBase<FlagProxy>`.
template <class T>
class HudBase : public HudBase<> {
public:
    T* proxy() const { return proxy_; } // none before init and after destroy

    // Called for each view that gets this HUD.
    virtual void init(T& proxy) {
        proxy_ = &proxy;
        HudBase<>::init(Type::named(typeid(T)).name, proxy.getName());
    }
    void destroy() override {
        forgetProxy();
        HudBase<>::destroy();
    }

protected:
    void forgetProxy() { proxy_ = nullptr; }

private:
    Ref<T> proxy_;
};

} // namespace game
