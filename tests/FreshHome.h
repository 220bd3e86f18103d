#pragma once

#include <cerrno>
#include <cstdlib>
#include <filesystem>
#include <string>
#include <system_error>

// For a benchmark: while it lives, client and server keep their files in an empty folder.
class FreshHome {
public:
    FreshHome() {
        if (!mkdtemp(mFolder.data())) throw std::system_error(errno, std::generic_category(), mFolder);
        for (auto name : {"XDG_CACHE_HOME", "XDG_CONFIG_HOME", "XDG_DATA_HOME"}) setenv(name, mFolder.c_str(), 1);
        setenv("PALVO_NEW_CLUB", "grown", 1);
        setenv("LANG", "C", 1);  // in some countries, the game asks for the age first
        unsetenv("LANGUAGE");
    }
    ~FreshHome() { std::filesystem::remove_all(mFolder); }

private:
    std::string mFolder = std::filesystem::temp_directory_path() / "palvo-bench-XXXXXX";
};
