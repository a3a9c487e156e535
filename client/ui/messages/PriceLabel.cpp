#include "client/ui/messages/PriceLabel.h"

#include "client/assets/text/LocalStringMgr.h"
#include "client/assets/text/WithComma.h"
#include "core/generic/EnumUtil.h"
#include "engine/objects/SceneObject.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Label.h"

namespace game {

AUTHORED(PriceLabel, Component)

void PriceLabel::bare() {
    object()->need<Label>();
}

void PriceLabel::show(RewardType type, int64_t price) {
    const std::string name = LocalStringMgr::getString("pointnames", toText(type));
    auto* label = object()->getInTree<Label>(true);
    if (label) label->setText(WithComma::ConvertWithPrefix("", price, " " + name));
}

} // namespace game
