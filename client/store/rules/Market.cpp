// What shops know of purchases for real money.
#include "client/net/stores/IMarket.h"
#include "client/store/InAppMgr.h"

namespace game {
namespace {

class Market : public IMarket {
public:
    const InappPurchaseMgr& purchases() override { return InAppMgr::purchases; }
} market;

} // namespace
} // namespace game
