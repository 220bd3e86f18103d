#pragma once

#include "framework/ab/Data.h"

namespace RORUR::Ab {

// Fetches the list of files and adds its rows to the manager's. The list is a text: the data version; a row a line, with
// tabs between name, save, type, category, tags, size, CRC-32, dependencies (numbers of rows) and language; "[EOF]".
class Initializer : public Object {
public:
    Callback<> onCompleted;  // called at the end, also after an error
    Callback<String, Exception> onError;

    // With `isStreamedAssets`, the list is that of the files which came with the program.
    void Load(Define::Language lang, bool redownload = false, bool isStreamedAssets = false);
    // Reads a list; false when it has another version.
    bool Parse(std::string_view list, bool isStreamedAssets);

private:
    void Request(bool redownload, bool isStreamedAssets);
    void Take(const Data& list, bool redownload);
    Ref<Data> ParseLine(const String& line) const;
    void Merge(const Ref<Data>& row);
    void SolveDependencies() const;

    Define::Language language = Define::Language::ja;
    Array<Ref<Data>> tempDataList;   // all rows by their numbers; none for a row that can't be used
    Array<Ref<Data>> solveDataList;  // the rows that are new
};

}  // namespace RORUR::Ab
