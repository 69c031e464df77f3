/*
 * Runs the pack program as a child process on small tables in a temporary folder and compares what
 * it prints. Put writes an input file, and Run returns the output together with the exit status.
 * The folder is made anew for each test and removed after it.
 */
#include <gmock/gmock.h>

#include <cstdio>
#include <filesystem>
#include <fstream>

#include "platform/device/files.h"

namespace fs = std::filesystem;
using testing::AllOf;
using testing::HasSubstr;

namespace {

class PackTest : public testing::Test {
protected:
    PackTest() {
        // mkdtemp overwrites the six X in place, so it needs a string that may be changed.
        std::string folder = fs::temp_directory_path() / "pack_test_XXXXXX";
        m_folder = mkdtemp(folder.data());
    }
    ~PackTest() override { fs::remove_all(m_folder); }

    void Put(const std::string& name, const std::string& rows) {
        fs::create_directories((m_folder / name).parent_path());
        std::ofstream(m_folder / name) << rows;
    }
    // What the packer says; its exit status comes last.
    std::string Run(const std::string& arguments) {
        // The cd keeps the paths in messages relative, as in rows/MusicDef.tsv:3, and 2>&1 brings
        // errors into the same text.
        const std::string command = "cd " + m_folder.string() + " && " + Files::ProgramFolder() + "/pack " + arguments +
                                    " 2>&1; echo \"status $?\"";
        std::string said;
        FILE* pipe = popen(command.c_str(), "r");
        // An int, since EOF must differ from each byte that can be read.
        for (int c = fgetc(pipe); c != EOF; c = fgetc(pipe)) said += static_cast<char>(c);
        pclose(pipe);
        return said;
    }
    fs::path m_folder;
};

}  // namespace

TEST_F(PackTest, JoinsTheRowsOfAllFolders) {
    Put("rows/MusicDef.tsv", "m_id\tm_name\n7\t钟\n");
    Put("src/arena/MusicDef.tsv", "m_id\r\n-3\r\n");
    Put("rows/MapconfigDef.tsv", "m_id\tm_mapHight\n1\t68.5\n");
    // Success is silent. The second file ends its lines with \r\n and lacks m_name, so row -3
    // shows an empty cell after the tab.
    EXPECT_EQ(Run("out rows src"), "status 0\n");
    EXPECT_EQ(Run("--show out/MusicDef.bytes"), "m_id\tm_name\n7\t钟\n-3\t\nstatus 0\n");
    EXPECT_THAT(Run("--show out/MapconfigDef.bytes"), HasSubstr("1\t0\t0\t68.5\t0\t0\t0\n"));
}

TEST_F(PackTest, RefusesWhatDoesNotFitAndNamesThePlace) {
    Put("rows/MusicDef.tsv", "m_id\tm_name\n7\ta\n8\n");
    Put("src/MusicDef.tsv", "m_id\tm_name\n\n7\tb\n");
    Put("src/SkillDef.tsv", "m_id\tm_shake\tm_speed\n1\t70000\tfast\n");
    Put("src/ItemDef.tsv", "m_id\tm_colour\n1\t2\n");
    Put("src/NoDef.tsv", "m_id\n");
    EXPECT_THAT(Run("out rows src"),
                AllOf(HasSubstr("rows/MusicDef.tsv:3: error: 1 cells under 2 columns"),
                      HasSubstr("src/MusicDef.tsv:3: error: key 7 stands in rows/MusicDef.tsv:2 already"),
                      HasSubstr("src/SkillDef.tsv:2: error: m_shake: \"70000\" does not fit the column"),
                      HasSubstr("src/SkillDef.tsv:2: error: m_speed: \"fast\" does not fit the column"),
                      HasSubstr("src/ItemDef.tsv:1: error: ItemDef has no column m_colour"),
                      HasSubstr("src/NoDef.tsv:1: error: there is no such table"), HasSubstr("status 1")));
    // After errors not even the output folder is there.
    EXPECT_FALSE(fs::exists(m_folder / "out"));
}
