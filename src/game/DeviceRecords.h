#pragma once

#include <any>
#include <filesystem>
#include <map>
#include <string>

#include "foundation/LocalData.h"
#include "foundation/Log.h"

namespace sorvane {

// Small records of the game folder, one a file: what a player has looked at, what was logged. Each is read once and
// then kept. Without a folder, as in tests, they last as long as this object.
class DeviceRecords {
public:
    explicit DeviceRecords(std::filesystem::path folder) : folder_(std::move(folder)) {}

    // None when there is no such file, and when it is damaged.
    template <class Record>
    std::optional<Record> Find(const std::string& file) {
        std::any& kept = records_[file];
        if (!kept.has_value()) kept = folder_.empty() ? std::optional<Record>() : LocalData::LoadData<Record>(folder_, file);
        return std::any_cast<std::optional<Record>>(kept);
    }
    // The same, or an empty record.
    template <class Record>
    Record Get(const std::string& file) {
        return Find<Record>(file).value_or(Record());
    }
    template <class Record>
    void Set(const std::string& file, Record record) {
        try {
            if (!folder_.empty()) LocalData::SaveData(record, folder_, file);
        } catch (const std::exception& error) {  // as on a full device: it holds until the game ends
            LogError(std::string("A record can't be stored: ") + error.what());
        }
        records_[file] = std::optional(std::move(record));
    }
    void Delete(const std::string& file) {
        if (!folder_.empty()) LocalData::DeleteFile(folder_, file);
        records_.erase(file);
    }

private:
    std::filesystem::path folder_;
    std::map<std::string, std::any> records_;
};

}  // namespace sorvane
