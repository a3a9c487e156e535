#pragma once

#include <utility>

namespace game {

// Closes a POSIX file descriptor when its owner goes.
class FileDescriptor {
public:
    FileDescriptor() = default;
    explicit FileDescriptor(int fd) : fd_(fd) {}
    FileDescriptor(FileDescriptor&& other) noexcept : fd_(std::exchange(other.fd_, -1)) {}
    FileDescriptor& operator=(FileDescriptor&& other) noexcept {
        std::swap(fd_, other.fd_);
        other.close();
        return *this;
    }
    ~FileDescriptor() { close(); }

    // -1 for none.
    int get() const { return fd_; }

private:
    void close();

    int fd_ = -1;
};

} // namespace game
