// Keeps balance data enciphered, and reads what lies there.

#include <algorithm>
#include <chrono>
#include <iostream>

#include "client/tools/balance/BalanceDataTool.h"
#include "core/generic/Exception.h"
#include "core/tools/FileUtil.h"
#include "engine/device/Folders.h"
#include "tools/RunTool.h"

namespace game {
namespace {

constexpr auto usage = R"(BalanceData unpack ARCHIVE FOLDER
    Puts the files of a zip archive into FOLDER/Update, enciphered. They replace those that are there.

BalanceData read FILE
    Prints such a file.

The key is "balanceDataKey" of the edition, in the file that the environment variable GAME_SERVICES names.
)";

int unpack(const std::string& archive, const std::string& folder) {
    using namespace std::chrono_literals;
    // Set before the update starts, because the files go below this folder.
    Folders::data = folder;
    const BalanceDataTool& tool = BalanceDataTool::instance();
    // Work goes on after this call returns, so the loop below waits for its end. Leaving earlier
    // would end the program in the middle of it.
    BalanceDataTool::updateBalanceData(FileUtil::readBytes(archive));
    while (tool.isUpdating()) std::this_thread::sleep_for(10ms);
    // Only a progress of exactly 1 counts as success; one that stopped short gives exit code 1.
    return tool.updateProgress() == 1 ? 0 : 1; // the log says why
}

int read(const std::string& file) {
    const auto text = BalanceDataTool::decrypt(FileUtil::readBytes(file));
    if (!text.present()) throw Exception("Cannot decipher " + file);
    // Prints up to the first zero byte, or everything when there is none.
    std::cout << std::string(text->begin(), std::ranges::find(*text, 0));
    return 0;
}

int run(const std::vector<std::string>& arguments) {
    if (arguments.size() == 3 && arguments[0] == "unpack") return unpack(arguments[1], arguments[2]);
    if (arguments.size() == 2 && arguments[0] == "read") return read(arguments[1]);
    std::cout << usage;
    // The comparison becomes the exit code: 0 for a lone --help, 1 for any other call that fits
    // neither command. The count is tested first, so no argument is read that is not there.
    return arguments.size() != 1 || arguments[0] != "--help";
}

} // namespace
} // namespace game

int main(int count, char** arguments) {
    return game::runTool(count, arguments, game::run);
}
