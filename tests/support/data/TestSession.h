/*
 * Stands for a connection without a network: it gives its index as both of its numbers and drops
 * whatever is sent to it.
 */
#pragma once

#include "sync/INetMsgSession.h"

namespace game {

// A client's connection as a server sees it.
struct TestSession : INetMsgSession {
    explicit TestSession(uint32_t index, bool authd = true) : index(index), authd(authd) {}
    uint64_t id() const override { return index; }
    uint32_t sessionIdx() const override { return index; }
    bool isAuthd() const override { return authd; }
    void Close() override {}
    void Send(const NetMsgResult&) override {}
    void AddToSection(uint64_t, int32_t, int32_t) override {}
    void LeaveSection(uint64_t, int32_t, int32_t) override {}

    uint32_t index;
    // Not const, so that a test may change it midway.
    bool authd;
};

} // namespace game
