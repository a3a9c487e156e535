#pragma once

#include <functional>

#include "client/battle/presentation/pools/UITemplatePool.h"

namespace game {

// A place in a layout that fills itself with a copy of a template, once. The copy goes with it.
class UIPoolingObjectHolder : public Component {
public:
    std::string pooledTemplate; // its path
    bool fitsize = false;       // the copy gets the place's own size

    SceneObject* getObject() const { return obj_; } // none before the place was shown
    template <class T>
    T* getComponent() const {
        return obj_ ? obj_->get<T>() : nullptr;
    }
    // Fills it now, and calls back: at once, and whenever the copy is another one.
    void manuallyPooling(std::function<void()> onPooledCallback);

    void onEnable() override;
    COMPONENT

private:
    void pooling();
    Routine fitSize();

    Ref<SceneObject> obj_;
    std::function<void()> onPoolObjectChanged_;
};

} // namespace game
