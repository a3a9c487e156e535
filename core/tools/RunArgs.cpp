#include "core/tools/RunArgs.h"

#include "core/containers/ContainerExtention.h"

namespace game {

void RunArgs::read(std::string_view key, const std::function<void(const std::string&)>& callback) const {
    for (std::size_t i = 1; i < args.size(); ++i) {
        if (args[i - 1] == key) callback(args[i]);
    }
}

std::string RunArgs::getArg(std::string_view key, std::string_view defval) const {
    const int32_t at =
        ContainerExtention::IndexOf2(args, [&](const std::string& word) { return word == key; });
    return at < 0 ? std::string(defval) : getArg(at + 1, defval);
}

std::string RunArgs::getArg(int32_t n, std::string_view defval) const {
    return ContainerExtention::Get(args, n, std::string(defval));
}

} // namespace game
