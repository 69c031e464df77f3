#pragma once
#include <vector>

class RecordTable;

class Configure {
public:
    // Asks for the files of all tables. They arrive in later frames; SteamResourceCreater counts them.
    static void LoadConfigure();
    // Those without a file too.
    static std::vector<RecordTable*> Tables();
};
