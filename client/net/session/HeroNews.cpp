#include "client/net/session/HeroNews.h"

namespace game {

constinit HeroNews heroNews;

} // namespace game
