#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <thread>
#include <vector>

#include "core/tools/FileDescriptor.h"

// Runs other programs. They are started directly, without a shell, and found as a shell finds them. Their
// arguments are one text: blanks separate them, double quotes hold a blank, \" is a quote. A program that
// cannot be started throws.
namespace game::ProcessHelper {

using OnMsg = std::function<void(const std::string& line)>;

// A program that runs beside this one. The destructor closes its input and waits for its end, so no callback
// may destroy it.
class Process {
public:
    Process(FileDescriptor input, std::thread reader)
        : input_(std::move(input)), reader_(std::move(reader)) {}
    ~Process();

    // Writes to the program's input. False when the program takes no more.
    bool write(std::string_view text);
    void closeInput() { input_ = {}; }

private:
    FileDescriptor input_;
    std::thread reader_;
};

// Calls onMsg for each line of the program's output and onExited at its end, both from another thread. Either
// may be none. Without a working directory the program runs in the current one.
std::unique_ptr<Process> runAsync(const std::string& exec, std::string_view arg, OnMsg onMsg,
                                  std::function<void()> onExited, const std::string& workingDirectory = {});

// Waits for the end. Gives the lines of the program's output and, behind "error>>", of its errors, as they
// came.
std::string run(const std::string& exec, std::string_view arg, const std::string& workingDir = {});

// The same for a command line of the system's shell: `exec`, a blank and `arg`.
std::string runCmd(const std::string& exec, std::string_view arg, const std::string& workingDir);

// Has the system's shell carry out the lines, and logs them, its output and its errors.
void RunProcess(const std::vector<std::string>& cmdlines);

} // namespace game::ProcessHelper
