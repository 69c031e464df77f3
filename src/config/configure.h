#pragma once
#include "framework/resources/creater_base.h"

class ResourceBinaryFile;

class Configure {
public:
    // Asks for the files of all tables. They are read in later frames, while SteamResourceCreater counts them.
    static void LoadConfigure();
    // Of the splash screen, from 0.1 to 0.4.
    static float Progress();
    // Those without a file too.
    static std::vector<ResourceBinaryFile*> Tables();
};

// Loads the file of one table. Start-up looks at the outcome once none is left.
class SteamResourceCreater : public CreaterBase {
public:
    static inline int32_t m_workingNumber = 0;  // on their way
    static inline int32_t m_allNumber = 0;      // ever asked for
    static inline int32_t m_failedNumber = 0;   // of the last time: their files are there but can't be read

    SteamResourceCreater(std::string resourceName, Callback<void(std::string_view)> read);
    ~SteamResourceCreater() override { Finish(); }  // also of one whose name nobody knows

private:
    void ResourceLoadSuccess(ResourceCreater& creater) override;
    void ResourceLoadError(ResourceCreater& creater) override;
    void Finish();

    Callback<void(std::string_view)> m_read;
    bool m_isWorking = true;
};
