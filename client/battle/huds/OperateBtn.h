#pragma once

#include <functional>
#include <map>
#include <vector>

#include "client/battle/huds/UIFollowTarget.h"
#include "core/assets/AssetPath.h"
#include "data/field/points/NpcType.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"

namespace game {

class ClientProxy;
class Monster;

// The icon over something that the hero can use: a tap sends him there.
class OperateBtn : public UIFollowTargetHandlerBase {
public:
    Ref<Image> operateBtnImg;
    Ref<Button> operateBtn;

    static OperateBtn* create(SceneObject* parent);
    // Without an icon it does not show.
    void Set(const TexturePath& iconPath, std::function<void()> callback, ClientProxy& proxy,
             NpcType type = NpcType::None);
    void setColor(const Color& color); // of the icon
    Vector3 getPos() const;            // of what it is for, zero for nothing
    void OnClickOperate();

    // Presses the button of the nearest thing that both filters accept. False when there is none, or while
    // the hero is busy.
    static bool PerformOperations(const Monster* hero, const std::function<bool(NpcType)>& typeFilter,
                                  const std::function<bool(const ClientProxy&)>& proxyFilter);

    void onCreate() override;
    void onFrame() override;
    COMPONENT

private:
    void BtnOperateble(bool operatable);
    void dim(float brightness);

    std::function<void()> callback_;
    Ref<ClientProxy> proxy_;
    NpcType npcType_ = NpcType::None;
    bool isOperatable_ = false; // as it shows
    std::map<Graphic*, Color> originalColors_;
    inline static std::vector<Ref<OperateBtn>> btns_; // the oldest first; null for those that are gone
};

} // namespace game
