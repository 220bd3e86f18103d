#include "framework/ab/Initializer.h"

#include "engine/Files.h"
#include "engine/Format.h"
#include "engine/Log.h"
#include "framework/ab/Loader.h"
#include "framework/ab/Manager.h"

namespace RORUR::Ab {
namespace {

// A list that has come as a whole ends with exactly these bytes, even if its lines end in another way.
constexpr std::string_view kEnd = "[EOF]\n";
constexpr std::string_view kByteOrderMark = "\xEF\xBB\xBF";
constexpr std::string_view kTypes[] = {"None", "Asset", "Raw", "AssetDirectory", "RawDirectory", "Pack", "PackEnd"};

// Reads a value of an enumeration by its name or number; the first name stands for -1. An empty text leaves the value as it is.
// False when the enumeration has no such name or number.
template <class Enum, size_t N>
bool read(const String& text, const std::string_view (&names)[N], Enum& value) {
    if (text.empty()) return true;
    constexpr int64_t kFirst = -1;
    std::optional<int64_t> number = Format::toWhole(text);
    auto named = std::find(std::begin(names), std::end(names), text.view());
    if (named != std::end(names)) number = kFirst + (named - std::begin(names));

    if (!number || *number < kFirst || *number >= kFirst + int64_t(N)) return false;
    value = Enum(*number);
    return true;
}

// A name becomes a path below our folder, so it must not lead out of it.
bool isSafe(const String& name) {
    for (auto& part : name.split("/"))
        if (!files::isPlainName(part)) return false;
    return true;
}

int wholeOf(const String& text) { return int(Format::toWhole(text).value_or(0)); }

}  // namespace

void Initializer::Load(Define::Language lang, bool redownload, bool isStreamedAssets) {
    language = lang;
    Request(redownload, isStreamedAssets);
}

void Initializer::Request(bool redownload, bool isStreamedAssets) {
    auto list = New<Data>();
    list->type = Define::EntryType::Raw;
    list->name = Define::LIST_FILENAME;
    list->path = "";
    list->save = true;
    list->language = language;
    list->isStreamedAssets = isStreamedAssets;
    if (redownload && !isStreamedAssets) list->state = Data::State::NotExists;  // even if an older list is there

    Loader* loader = Manager::GetLoader();
    loader->onError += bind(this, [this, list](String path, Ref<Data> failed, Exception error) {
        if (failed == list) onError(path, error);
    });
    Ref<Initializer> self = this;  // nobody else keeps this object until the list is there
    loader->Request(list, unbound([self, redownload](Ref<Data> loaded) { self->Take(*loaded, redownload); }));
}

// A list without bytes could not be loaded, which the loader has reported.
void Initializer::Take(const Data& list, bool redownload) {
    if (list.bytes && !list.bytes->ends_with(kEnd)) onError(list.name, {Exception::Code::Parse, ""});
    else if (list.bytes && !Parse(*list.bytes, list.isStreamedAssets)) {
        constexpr bool kRedownload = true, kIsStreamed = false;
        if (!redownload) return Request(kRedownload, kIsStreamed);  // this list is an old one; the host may have a newer one
        onError(list.name, {Exception::Code::Version, ""});
    }
    onCompleted();
}

bool Initializer::Parse(std::string_view list, bool isStreamedAssets) {
    if (list.starts_with(kByteOrderMark)) list.remove_prefix(kByteOrderMark.size());
    Array<String> lines = String(list).replace("\r\n", "\n").replace("\r", "\n").split("\n");
    String version = isStreamedAssets ? String(Define::STREAMING_ASSETS_VERSION) : Manager::DataVersion();
    if (lines[0] != version) return false;

    tempDataList = Array<Ref<Data>>(0);
    solveDataList = Array<Ref<Data>>(0);

    for (int i = 1; i < lines.size() && !lines[i].startsWith("[EOF]"); ++i) {
        if (lines[i].empty()) continue;
        Ref<Data> row = ParseLine(lines[i]);
        tempDataList.add(row);
        if (!row) {
            logWarning("the list of files has a row that can't be used: ", lines[i]);
            continue;
        }
        row->isStreamedAssets = isStreamedAssets;
        Merge(row);
    }

    SolveDependencies();
    tempDataList = solveDataList = nullptr;
    return true;
}

// Cells from 0 on: the name, whether it is stored, its type, category and tags, the size, the check sum, the rows that it needs,
// and the language.
Ref<Data> Initializer::ParseLine(const String& line) const {
    Array<String> cells = line.split("\t");
    auto row = New<Data>();
    row->name = cells[0];

    row->save = wholeOf(cells.get(1)) != 0;
    row->language = Manager::Language();
    bool hasType = read(cells.get(2), kTypes, row->type);
    bool hasLanguage = read(cells.get(8), Define::kLanguages, row->language);
    if (!isSafe(row->name) || !hasType || !hasLanguage) return nullptr;

    row->category = cells.get(3);
    if (!cells.get(4).empty()) row->tags = cells[4].split(",");
    row->size = wholeOf(cells.get(5));
    auto hash = Format::hexToWhole(cells.get(6).trim());
    row->isHashCheck = hash && *hash >= 0 && *hash <= UINT32_MAX;
    if (row->isHashCheck) row->hash = uint32_t(*hash);
    if (!cells.get(7).empty()) row->dependencies = cells[7].split(",").map(wholeOf);
    return row;
}

// A file that is known already stays as it is, unless its content has changed.
void Initializer::Merge(const Ref<Data>& row) {
    Ref<Data> known = Manager::GetData(row->name);
    if (!known) {
        Manager::Merge(row);
        solveDataList.add(row);
    } else if (known->hash != row->hash) {
        known->hash = row->hash;
        known->size = row->size;
        known->state = Data::State::Unknown;
        known->isStreamedAssets = row->isStreamedAssets;
        known->language = row->language;
    }
}

// Turns the numbers of rows into places in the manager's list.
void Initializer::SolveDependencies() const {
    for (auto& data : solveDataList) {
        Array<int> places(0);
        for (int row : data->dependencies) {
            Ref<Data> named = tempDataList.get(row);
            if (named) places.add(Manager::GetData(named->name)->index);
            else logWarning(data->name, " needs row ", row, " of the list of files, which can't be used");
        }
        if (data->dependencies) data->dependencies = places;
    }
}

}  // namespace RORUR::Ab
