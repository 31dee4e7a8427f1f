/*
 * Saves and loads objects in a scratch folder and checks where a device keeps its data and how
 * folders are walked. LocalData writes one object per file through Serialization, and whatever is
 * wrong with the file gives nothing on loading. DataPathManager turns a StorageDevice into an
 * ordered list of roots, and DataPathCenter builds the names of the account files on top of it.
 * The Storage fixture empties its folder around each test and collects log lines, so failures that
 * are only reported can be checked too.
 */
#include <gtest/gtest.h>
#include <unistd.h>

#include "foundation/DataPathCenter.h"
#include "foundation/FileExtension.h"
#include "foundation/Files.h"
#include "foundation/LocalData.h"
#include "foundation/Log.h"
#include "foundation/SerializlableSortedList.h"
#include "foundation/Vector.h"

namespace sorvane {

namespace fs = std::filesystem;

class Storage : public testing::Test {
protected:
    // Clearing first removes what an aborted run with the same process id may have left.
    void SetUp() override { fs::remove_all(root), fs::create_directories(root); }
    void TearDown() override { fs::remove_all(root); }

    std::string Log() const {
        std::string lines;
        for (const std::string& line : log) lines += line + "\n";
        return lines;
    }

    // The process id keeps runs at the same time out of each other's folder.
    const fs::path root = fs::temp_directory_path() / ("sorvane-storage-" + std::to_string(::getpid()));
    std::vector<std::string> log;
    // Declared after log and therefore destroyed before it, so no line can arrive in a vector that
    // is gone. The view is copied into a string of its own.
    LogCapture capture{[this](LogLevel, std::string_view line) { log.emplace_back(line); }};
};

// The folder "new" does not exist yet, so saving has to create it. Sets and maps are given out of
// order to show that their order survives.
TEST_F(Storage, ObjectFilesGiveBackWhatTheyHold) {
    LocalData::SaveData(41, root / "new", "int");
    LocalData::SaveData(std::string("a\nb"), root, "text");
    LocalData::SaveData(OrderedSet<int>{3, 1}, root, "set");
    LocalData::SaveData(OrderedMap<int, bool>{{7, true}, {-1, false}}, root, "map");
    LocalData::SaveData(std::vector<Vector3>{{1, 2, 0.1f}, {}}, root, "list");
    EXPECT_EQ(LocalData::LoadData<int>(root / "new", "int"), 41);
    EXPECT_EQ(LocalData::LoadData<std::string>(root, "text"), "a\nb");
    EXPECT_EQ(LocalData::LoadData<OrderedSet<int>>(root, "set"), (OrderedSet<int>{3, 1}));
    EXPECT_EQ((LocalData::LoadData<OrderedMap<int, bool>>(root, "map")), (OrderedMap<int, bool>{{7, true}, {-1, false}}));
    EXPECT_EQ(LocalData::LoadData<std::vector<Vector3>>(root, "list"), (std::vector<Vector3>{{1, 2, 0.1f}, {}}));
}

TEST_F(Storage, WhatIsWrongWithAnObjectFileGivesNothing) {
    using Map = OrderedMap<int, int>;
    const std::string sound = Serialization::Serialize(Map{{1, 2}, {3, 4}});
    WriteFile(root / "map", sound);
    EXPECT_TRUE(LocalData::LoadData<Map>(root, "map"));
    // The header of the file names the type, so a map of int to bool is refused although the file
    // itself is sound.
    EXPECT_EQ((LocalData::LoadData<OrderedMap<int, bool>>(root, "map")), std::nullopt);
    EXPECT_EQ(LocalData::LoadData<Map>(root, "missing"), std::nullopt);
    // The header also gives the length of the body in bytes, so a file cut off at any place is
    // noticed.
    for (size_t length = 0; length < sound.size(); ++length)
        EXPECT_EQ(Serialization::Deserialize<Map>(sound.substr(0, length)), std::nullopt) << length;
    // The 13 matches the length of the sound body, but a brace stands where the comma was. The
    // value ends after 7 bytes, and the 6 left over are refused here, although FromJson alone
    // tolerates text after a value. The last length does not fit into an integer.
    for (const char* bytes :
         {"", "\n", "map<int,int> 13\n{\"1\":2}\"3\":4}", "map<int,int> 4\n{{}}", "map<int,int> 99999999999999999999\n{}"})
        EXPECT_EQ(Serialization::Deserialize<Map>(bytes), std::nullopt) << bytes;
    fs::create_directory(root / "folder");
    EXPECT_EQ(LocalData::LoadData<int>(root, "folder"), std::nullopt);
    // Loading treats a folder in the file's place as nothing found, but saving throws, so a lost
    // save cannot pass unnoticed.
    EXPECT_THROW(LocalData::SaveData(1, root, "folder"), fs::filesystem_error);
}

TEST_F(Storage, ObjectFilesAreListedAndDeleted) {
    // An empty name creates the folder without a file in it.
    LocalData::SaveData(1, root / "a", "");
    EXPECT_TRUE(LocalData::DirectoryExistCheck(root / "a"));
    EXPECT_TRUE(LocalData::ListDirectory(root / "a").empty());
    EXPECT_TRUE(LocalData::ListDirectory(root / "missing").empty());
    LocalData::SaveData(1, root / "a", "one");
    fs::create_directory(root / "a" / "folder");
    // Only files are listed; the subfolder is left out.
    EXPECT_EQ(LocalData::ListDirectory(root / "a"), std::vector<std::string>{"one"});
    EXPECT_TRUE(LocalData::DeleteFile(root / "a", "one"));
    EXPECT_FALSE(LocalData::DeleteFile(root / "a", "one"));
    EXPECT_FALSE(LocalData::DeleteFile(root / "a", ""));
    EXPECT_FALSE(LocalData::DeleteFile(root / "missing", "one"));
    // Trying to delete must not create the folder as saving does.
    EXPECT_FALSE(fs::exists(root / "missing"));
    // Nobody but the player reads them.
    LocalData::SaveData(1, root / "a", "one");
    // The comparison is exact, so one more permission bit would fail it.
    EXPECT_EQ(fs::status(root / "a" / "one").permissions(), fs::perms::owner_read | fs::perms::owner_write);
}

TEST_F(Storage, ASortedListStoresItselfAsTwoLists) {
    SerializlableSortedList<int, std::string> list;
    EXPECT_FALSE(list.Remove(1));
    // Adding 1 again keeps the first value "a" and only logs the key. Naming std::pair once fixes
    // the type for the braces that follow.
    for (auto [key, value] : {std::pair(3, "c"), {1, "a"}, {2, "b"}, {1, "again"}}) list.Add(key, value);
    EXPECT_EQ(Log(), "Exists:: 1\n");
    EXPECT_EQ(ToJson(list), R"({"key":[1,2,3],"value":["a","b","c"]})");
    EXPECT_TRUE(list.Remove(2));
    auto copy = Serialization::Deserialize<SerializlableSortedList<int, std::string>>(Serialization::Serialize(list));
    ASSERT_TRUE(copy);
    // Remove takes the entry out of both lists, since key and value belong together by position.
    EXPECT_EQ(copy->value, (std::vector<std::string>{"a", "c"}));
    using Numbers = SerializlableSortedList<int, int>;
    // A repeated key or lists of different length would break that pairing, so reading refuses
    // them.
    for (std::string_view text : {R"({"key":[1,1],"value":[1,2]})", R"({"key":[1,2],"value":[1]})"})
        EXPECT_THROW(FromJson<Numbers>(text), JsonError);
}

TEST_F(Storage, APhoneKeepsTheGameInItsBestFolder) {
    StorageDevice phone{.PersistentDataFolder = root / "own", .IsPhone = true, .ApplicationId = "app", .FileSystemRoot = root};
    // None of the other places exist below the root yet, so only the phone's own folder is left.
    EXPECT_EQ(DataPathManager(phone).persistentDataPaths(), std::vector<fs::path>{root / "own"});

    fs::create_directories(root / "data/data/app");
    fs::create_directories(root / "mnt");
    DataPathManager second(phone);
    // The order is the order of preference. The folder the phone names itself comes last here.
    EXPECT_EQ(second.persistentDataPaths(), (std::vector<fs::path>{root / "data/data/app/files", root / "mnt/sdcard", root / "own"}));

    fs::create_directories(root / "storage/emulated/0/Android/data/app");
    phone.PersistentDataFolder = root / "storage/emulated/0/Android/data/app/files";
    DataPathManager best(phone);
    EXPECT_EQ(best.persistentDataPath(), phone.PersistentDataFolder / "PROD");
    EXPECT_TRUE(fs::is_directory(best.persistentDataPath()));
    // The folders made earlier are still there, yet only two roots remain.
    EXPECT_EQ(best.persistentDataPaths().size(), 2u);
    // is_empty throws for a missing folder, so this shows that the card folder was made and that
    // nothing was left behind in it.
    EXPECT_TRUE(fs::is_empty(root / "mnt/sdcard"));

    // A device without a folder gives an empty path, and building a file name on it throws instead
    // of yielding a relative path.
    EXPECT_EQ(DataPathManager({}).persistentDataPath(), fs::path());
    EXPECT_THROW(DataPathCenter::GetPath_PlayerFile(DataPathManager({})), std::runtime_error);
}

TEST_F(Storage, AccountFilesHaveTheirNames) {
    DataPathManager paths({.PersistentDataFolder = root});
    // The name is the Base64 text of "player". For mail files the number goes in front of the
    // encoded name, as in 7bWFpbA==.
    EXPECT_EQ(DataPathCenter::GetPath_PlayerFile(paths), root / "PROD" / "cGxheWVy.dat");
    EXPECT_EQ(DataPathCenter::GetPath_MailFile(paths, 7), root / "PROD" / "7bWFpbA==.dat");
    EXPECT_EQ(DataPathCenter::GetPath_MailTextFile(paths), root / "PROD" / "bWFpbHRleHQ=.dat");
}

TEST_F(Storage, AFailedSaveKeepsTheLastGoodCopy) {
    fs::create_directories(root / "storage/emulated/0/Android/data/app");
    fs::create_directories(root / "storage/sdcard0");
    DataPathManager paths({.IsPhone = true, .ApplicationId = "app", .FileSystemRoot = root});
    const fs::path first = paths.persistentDataPaths()[0], card = paths.persistentDataPaths()[1];
    EXPECT_EQ(paths.GetPersistentFile("saved/a"), fs::path());
    EXPECT_TRUE(paths.SaveData("saved/a", "1"));
    // With no earlier copy the file goes to the first root, and the folder "saved" is created on
    // the way.
    EXPECT_EQ(paths.GetPersistentFile("saved/a"), first / "saved/a");
    EXPECT_EQ(paths.GetPersistentFile(""), fs::path());

    // The file on the card is the one that exists, so it is the one that is replaced.
    WriteFile(card / "b", "old");
    EXPECT_TRUE(paths.SaveData("b", "new"));
    EXPECT_EQ(ReadFile(card / "b"), "new");

    // Nowhere to write: a folder stands in the way on both roots.
    fs::create_directories(first / "c/inside");
    fs::create_directories(card / "c/inside");
    // Failing on both roots gives false and a log line, not an exception.
    EXPECT_FALSE(paths.SaveData("c", "x"));
    EXPECT_NE(Log().find("couldn't save data to any persistent data path"), std::string::npos);
}

TEST_F(Storage, WalksMeetEveryFileInOrder) {
    WriteFile(root / "1", "");
    WriteFile(root / "b/2", "");
    WriteFile(root / "b/c/3", "");
    fs::create_directories(root / "empty/chain");
    std::string broad, deep, relative;
    // In this tree both walks give the same order, because the files of a folder come before its
    // subfolders.
    FileExtension::LoopDirectiory_BFS(root, [&](const fs::path& file) { broad += file.filename().string(); });
    FileExtension::LoopDirectiory_DFS(root, [&](const fs::path& file) { deep += file.filename().string(); });
    EXPECT_EQ(broad, "123");
    EXPECT_EQ(deep, "123");
    // The handler throws after noting the path, yet all three files are met: the lengths 2, 4 and
    // 6 add up to 12. Comparing lengths leaves the order open.
    FileExtension::LoopDirectoryRecursive(root, [&](const fs::path&, const std::string& path) {
        relative += path;
        throw std::runtime_error("a handler that fails");
    });
    EXPECT_EQ(relative.size(), std::string("/1/b/2/b/c/3").size());

    FileExtension::RemoveAllEmptySubDirectories(root);
    // "empty" holds only "chain" and becomes empty once that is removed, so the inner folder has
    // to go first.
    EXPECT_FALSE(fs::exists(root / "empty"));
    EXPECT_TRUE(fs::exists(root / "b/c/3"));

    // Into a folder of its own, without copying the copy.
    FileExtension::CopyAll(root, root / "b/copy", [](const fs::path& file) { return file.filename() != "2"; });
    // The files 1 and b/c/3 arrive and 2 is filtered out. A third file would mean that the copy
    // had been copied into itself.
    EXPECT_EQ(FileExtension::GetAllFiles(root / "b/copy").size(), 2u);
    EXPECT_TRUE(fs::exists(root / "b/copy/b/c/3"));
    // Unlike ListDirectory, this walk does not take a missing folder for an empty one.
    EXPECT_THROW(FileExtension::GetAllFiles(root / "missing"), fs::filesystem_error);
}

// The root is cut off as written: "/x/y" leaves the slash in front, "/x/" takes it along. It has
// to end at a folder boundary, so "/x/yy" is not inside "/x/y", and a later "/a" in the path
// stays.
TEST(FileExtension, RelativePathsLoseTheRootOnce) {
    EXPECT_EQ(FileExtension::RelativePath("/x/y/z.txt", "/x/y"), "/z.txt");
    EXPECT_EQ(FileExtension::RelativePath("/a/x/a/f", "/a"), "/x/a/f");
    EXPECT_EQ(FileExtension::RelativePath("/x/y/z.txt", "/x/"), "y/z.txt");
    EXPECT_EQ(FileExtension::RelativePath("/x/y/z.txt", "/q"), std::nullopt);
    EXPECT_EQ(FileExtension::RelativePath("/x/yy/z.txt", "/x/y"), std::nullopt);
}

}  // namespace sorvane
