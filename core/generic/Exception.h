#pragma once

#include <array>
#include <stdexcept>
#include <string>

namespace game {

// The base of everything this system throws. what() is the system's exact message. A cause is attached
// with std::throw_with_nested.
class Exception : public std::runtime_error {
public:
    explicit Exception(const std::string& message);

    // One line for each call that led to the throw.
    std::string stackTrace() const;

private:
    std::array<void*, 24> frames_;
    int frameCount_;
};

// The same for whatever was thrown; empty when it is none of this system's.
std::string stackTraceOf(const std::exception& e);

// The caller passed something that the operation does not take.
class ArgumentException : public Exception {
public:
    using Exception::Exception;
};

// The object is in no state for the operation.
class InvalidOperationException : public Exception {
public:
    using Exception::Exception;
};

// A value is not of the type that was asked for.
class InvalidCastException : public Exception {
public:
    using Exception::Exception;
};

// A text, file or message is not written as its format wants.
class FormatException : public Exception {
public:
    using Exception::Exception;
};

// A number does not fit its type.
class OverflowException : public Exception {
public:
    using Exception::Exception;
};

// The object does not offer the operation.
class NotImplementedException : public Exception {
public:
    NotImplementedException() : Exception("The method or operation is not implemented.") {}
};

// The input ends before what it announces.
class EndOfStreamException : public Exception {
public:
    EndOfStreamException() : Exception("Unable to read beyond the end of the stream.") {}
};

// Whoever waits for the result no longer wants it.
class OperationCanceledException : public Exception {
public:
    OperationCanceledException() : Exception("The operation was canceled.") {}
};

} // namespace game
