#include "core/tools/ProcessHelper.h"

#include <fcntl.h>
#include <poll.h>
#include <spawn.h>
#include <sys/mman.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cerrno>
#include <system_error>

#include "core/generic/Exception.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"

extern char** environ;

namespace game::ProcessHelper {

namespace {

const std::string shell = "/bin/sh";

[[noreturn]] void fail(std::string_view what, int error) {
    throw Exception(format("{0}: {1}", what, std::generic_category().message(error)));
}

std::vector<std::string> splitArguments(std::string_view text) {
    std::vector<std::string> words;
    bool inWord = false;
    bool quoted = false;
    for (std::size_t i = 0; i < text.size(); ++i) {
        const bool blank = text[i] == ' ' || text[i] == '\t' || text[i] == '\n';
        if (blank && !quoted) {
            inWord = false;
            continue;
        }
        if (!inWord) words.emplace_back();
        inWord = true;
        const bool escaped = text.substr(i, 2) == "\\\"";
        if (escaped) ++i;
        if (text[i] == '"' && !escaped) {
            quoted = !quoted;
        } else {
            words.back() += text[i];
        }
    }
    return words;
}

struct Pipe {
    Pipe() {
        int ends[2];
        if (pipe2(ends, O_CLOEXEC) != 0) fail("pipe", errno);
        readEnd = FileDescriptor(ends[0]);
        writeEnd = FileDescriptor(ends[1]);
    }
    FileDescriptor readEnd, writeEnd;
};

// What a program is started with. An output that is -1 is shared with this program.
struct StartInfo {
    std::string exec;
    std::vector<std::string> arguments;
    std::string workingDirectory;
    int input = -1;
    int output = -1;
    int error = -1;
};

pid_t start(const StartInfo& info) {
    std::vector<char*> words = {const_cast<char*>(info.exec.c_str())};
    for (const std::string& argument : info.arguments) words.push_back(const_cast<char*>(argument.c_str()));
    words.push_back(nullptr);

    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    const int streams[] = {info.input, info.output, info.error};
    for (int i = 0; i < 3; ++i) {
        if (streams[i] >= 0) posix_spawn_file_actions_adddup2(&actions, streams[i], i);
    }
    if (!info.workingDirectory.empty()) {
        posix_spawn_file_actions_addchdir_np(&actions, info.workingDirectory.c_str());
    }
    pid_t pid = 0;
    const int error = posix_spawnp(&pid, info.exec.c_str(), &actions, nullptr, words.data(), environ);
    posix_spawn_file_actions_destroy(&actions);
    if (error != 0) fail("Cannot start " + info.exec, error);
    return pid;
}

void waitForEnd(pid_t pid) {
    while (waitpid(pid, nullptr, 0) < 0 && errno == EINTR) {
    }
}

using OnChunk = std::function<void(std::string_view)>;

// Hands on what there is to read. False at the end of the stream.
bool readChunk(int stream, const OnChunk& onChunk) {
    char buffer[4096];
    const ssize_t count = read(stream, buffer, sizeof buffer);
    if (count > 0) onChunk({buffer, static_cast<std::size_t>(count)});
    return count > 0 || (count < 0 && errno == EINTR);
}

// Reads both outputs side by side, so that neither can fill up, and waits for the program's end.
void runToEnd(StartInfo info, const OnChunk& onOutput, const OnChunk& onError) {
    Pipe output, error;
    info.output = output.writeEnd.get();
    info.error = error.writeEnd.get();
    const pid_t pid = start(info);
    output.writeEnd = {};
    error.writeEnd = {};

    pollfd streams[] = {{output.readEnd.get(), POLLIN, 0}, {error.readEnd.get(), POLLIN, 0}};
    const OnChunk* readers[] = {&onOutput, &onError};
    while (streams[0].fd >= 0 || streams[1].fd >= 0) {
        if (poll(streams, 2, -1) < 0) continue;
        for (int i = 0; i < 2; ++i) {
            if (streams[i].revents != 0 && !readChunk(streams[i].fd, *readers[i])) streams[i].fd = -1;
        }
    }
    waitForEnd(pid);
}

// Turns chunks into lines. The last one may lack its end.
class LineReader {
public:
    explicit LineReader(OnMsg onLine) : onLine_(std::move(onLine)) {}

    void add(std::string_view chunk) {
        for (const char c : chunk) {
            if (c == '\n') {
                finishLine();
            } else {
                line_ += c;
            }
        }
    }

    void end() {
        if (!line_.empty()) finishLine();
    }

private:
    void finishLine() {
        if (line_.ends_with('\r')) line_.pop_back();
        if (onLine_) onLine_(line_);
        line_.clear();
    }

    OnMsg onLine_;
    std::string line_;
};

std::string collectLines(StartInfo info) {
    const FileDescriptor noInput(open("/dev/null", O_RDONLY | O_CLOEXEC));
    info.input = noInput.get();
    std::string text;
    LineReader output([&](const std::string& line) { text += line + '\n'; });
    LineReader error([&](const std::string& line) { text += "error>>" + line + '\n'; });
    runToEnd(
        std::move(info), [&](std::string_view chunk) { output.add(chunk); },
        [&](std::string_view chunk) { error.add(chunk); });
    output.end();
    error.end();
    return text;
}

// A file in memory, to be read from its start.
FileDescriptor memoryFile(std::string_view text) {
    FileDescriptor file(memfd_create("input", MFD_CLOEXEC));
    if (file.get() < 0) fail("memfd_create", errno);
    while (!text.empty()) {
        const ssize_t count = write(file.get(), text.data(), text.size());
        if (count < 0) fail("write", errno);
        text.remove_prefix(count);
    }
    lseek(file.get(), 0, SEEK_SET);
    return file;
}

} // namespace

Process::~Process() {
    closeInput();
    if (reader_.joinable()) reader_.join();
}

bool Process::write(std::string_view text) {
    while (!text.empty()) {
        // The input is a socket: writing to a program that has ended raises no signal.
        const ssize_t count = send(input_.get(), text.data(), text.size(), MSG_NOSIGNAL);
        if (count < 0) return false;
        text.remove_prefix(count);
    }
    return true;
}

std::unique_ptr<Process> runAsync(const std::string& exec, std::string_view arg, OnMsg onMsg,
                                  std::function<void()> onExited, const std::string& workingDirectory) {
    int ends[2];
    if (socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends) != 0) fail("socketpair", errno);
    FileDescriptor ourEnd(ends[0]);
    const FileDescriptor input(ends[1]);
    Pipe output;
    const pid_t pid =
        start({exec, splitArguments(arg), workingDirectory, input.get(), output.writeEnd.get()});
    std::thread reader([pid, stream = std::move(output.readEnd), lines = LineReader(std::move(onMsg)),
                        onExited = std::move(onExited)]() mutable {
        while (readChunk(stream.get(), [&](std::string_view chunk) { lines.add(chunk); })) {
        }
        lines.end();
        waitForEnd(pid);
        if (onExited) onExited();
    });
    return std::make_unique<Process>(std::move(ourEnd), std::move(reader));
}

std::string run(const std::string& exec, std::string_view arg, const std::string& workingDir) {
    return collectLines({exec, splitArguments(arg), workingDir});
}

std::string runCmd(const std::string& exec, std::string_view arg, const std::string& workingDir) {
    return collectLines({shell, {"-c", format("{0} {1}", exec, arg)}, workingDir});
}

void RunProcess(const std::vector<std::string>& cmdlines) {
    std::string input;
    for (const std::string& line : cmdlines) {
        Logger::Log("executing " + line);
        input += line + '\n';
    }
    const FileDescriptor script = memoryFile(input + "exit\n");

    std::string output, error;
    runToEnd(
        {.exec = shell, .input = script.get()}, [&](std::string_view chunk) { output += chunk; },
        [&](std::string_view chunk) { error += chunk; });
    Logger::Log(output);
    if (!error.empty()) Logger::Error(error);
}

} // namespace game::ProcessHelper
