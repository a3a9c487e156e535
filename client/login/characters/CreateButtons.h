#pragma once

#include <functional>

#include "client/ui/windows/WidgetBase.h"
#include "core/assets/AssetPath.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"

namespace game {

class ChrData;

// Chooses a portrait, which may stand for several classes.
class LobbyChrBtn : public WidgetBase {
public:
    Ref<Image> img;
    Ref<SceneObject> selected;

    void Set(TexturePath newTex, bool isSelected, std::function<void(const TexturePath&)> newCallback);

    void onCreate() override;
    COMPONENT

private:
    TexturePath tex_;
    std::function<void(const TexturePath&)> callback_;
};

// Chooses a class.
class SelectRaceTypeBtn : public Component {
public:
    Ref<Label> txt, txt_selected; // the second one while it is chosen
    Ref<SceneObject> selected;

    void Set(const ChrData& newChrData, bool isSelected, std::function<void(const ChrData&)> newCallback);

    void onCreate() override;
    COMPONENT

private:
    const ChrData* chrData_ = nullptr;
    std::function<void(const ChrData&)> callback_;
};

} // namespace game
