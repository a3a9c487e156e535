#include "client/widgets/popups/UnlockPresentItem.h"

#include "client/assets/text/LocalStringMgr.h"
#include "client/net/stores/ContentsUnlockStore.h"
#include "client/ui/helpers/GUIHelper.h"
#include "core/generic/EnumUtil.h"
#include "data/quests/ContentsUnlockTable.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(UnlockPresentItem, Component, icon, tmp_txt)

void UnlockPresentItem::Set(ContentType contentType) {
    const auto* const store = ContentsUnlockStore::Instance.get();
    const ContentsUnlockData* const row = store ? store->getUnlockData(contentType) : nullptr;
    if (!row) return;
    GUIHelper::setSprite(icon, row->icon);
    tmp_txt->setText(LocalStringMgr::getFormatAllowNull("contentsunlock", toText(contentType), {}));
}

} // namespace game
