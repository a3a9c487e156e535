#pragma once

#include <atomic>
#include <cstdint>
#include <filesystem>
#include <map>
#include <mutex>
#include <span>
#include <string>
#include <thread>
#include <vector>

#include "core/containers/Maybe.h"

namespace game {

// Files of data by their names.
class RawBalanceData : public std::map<std::string, std::vector<uint8_t>> {
public:
    using map::map;
};

// Unpacks archives of balance data onto this device, where they lie enciphered, and deciphers such files.
// Each job has a thread of its own; those of one kind go one after the other, and end before the program
// does. Any thread may ask how they go.
class BalanceDataTool {
public:
    using Bytes = List<uint8_t>;

    static BalanceDataTool& instance();
    ~BalanceDataTool();

    // The archive's files take the place of those in the folder; what lies in folders below it stays. They
    // come all at once or, after a failure, not at all: that is logged, and updateProgress stays below 1.
    static void updateBalanceData(std::vector<uint8_t> buffer);
    // Decrypts the data in place. Nobody may touch the data until isDecrypting is false. What fails stays as
    // it is.
    void decryptBalanceData(RawBalanceData& rawData);

    std::filesystem::path extractPath() const;
    bool isUpdating() const;
    bool isDecrypting() const;
    float updateProgress() const;  // of all files
    float decryptProgress() const; // of the present one
    int32_t decryptStep() const;   // its number, from 0

    // None after a failure, which is logged.
    static Bytes encrypt(std::span<const uint8_t> sourceBytes);
    // The text is followed by zeros: 10,000 more bytes than came in. The last block is missing when it is
    // damaged.
    static Bytes decrypt(const Bytes& sourceBytes);
    // The key of this edition, from the file of its services. Throws without one.
    static std::string getSecretKey();
    static std::atomic<bool> useEncrypt; // else the files lie there as they are

private:
    BalanceDataTool() = default;
    void update(const std::vector<uint8_t>& archive, const std::filesystem::path& folder);
    void unpack(const std::vector<uint8_t>& archive, const std::filesystem::path& folder);
    void decryptAll(RawBalanceData& rawData);

    // Begins a job behind the last one of its kind.
    template <class Job>
    void begin(std::thread& last, int32_t& count, Job job);
    template <class T>
    void set(T& value, T to);
    template <class T>
    T get(const T& value) const;

    mutable std::mutex lock_; // for what follows
    int32_t updates_ = 0, decryptions_ = 0;
    float updateProgress_ = 0, decryptProgress_ = 0;
    int32_t decryptStep_ = 0;
    std::thread updating_, decrypting_;
};

} // namespace game
