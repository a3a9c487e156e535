/*
 * Writes a price as number and name, so 3 times 500 Gold reads "1,500 Gold". Set() has already
 * multiplied by the amount when show() gets the price.
 */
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
    write(WithComma::ConvertWithPrefix("", price, " " + name));
}

void PriceLabel::write(std::string text) {
    // An object without a label is left as it is.
    if (auto* const label = object()->getInTree<Label>(true)) label->setText(std::move(text));
}

} // namespace game
