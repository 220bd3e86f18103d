#pragma once

#include <string_view>

namespace RORUR::Ab::Define {

inline constexpr const char *LIST_FILENAME = "ab_list.txt", *STREAMING_ASSETS_VERSION = "internal";

enum class Language : int { All = -1, ja, en, zh_hans, zh_hant, fr, it, de, es, nl, ko, pt, ru };
inline constexpr std::string_view kLanguages[] = {  // their names, and those of their folders
    "All", "ja", "en", "zh_hans", "zh_hant", "fr", "it", "de", "es", "nl", "ko", "pt", "ru"};
// Asset and Pack are bundles; all others are raw bytes for the game.
enum class EntryType : int { None = -1, Asset, Raw, AssetDirectory, RawDirectory, Pack, PackEnd };

}  // namespace RORUR::Ab::Define
