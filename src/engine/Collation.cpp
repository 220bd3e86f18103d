#include "engine/Collation.h"

#include <unicode/ucol.h>

namespace engine {

Array<int> placesInOrder(const Array<String>& texts, const char* language) {
    UErrorCode status = U_ZERO_ERROR;
    std::unique_ptr<UCollator, decltype(&ucol_close)> collator(ucol_open(language, &status), ucol_close);
    auto compare = [&](const String& a, const String& b) {
        if (!collator) return a.view().compare(b.view());  // ICU has no data here
        UErrorCode ignored = U_ZERO_ERROR;
        return int(ucol_strcollUTF8(collator.get(), a.c_str(), a.size(), b.c_str(), b.size(), &ignored));
    };

    // Which text comes first, which second, and so on.
    Array<int> order(texts.size());
    for (int i = 0; i < order.size(); ++i) order[i] = i;
    std::sort(order.begin(), order.end(), [&](int a, int b) { return compare(texts[a], texts[b]) < 0; });

    // The other way round: at which place each text comes.
    Array<int> places(texts.size());
    for (int i = 1; i < order.size(); ++i) {
        bool isEqual = compare(texts[order[i - 1]], texts[order[i]]) == 0;
        places[order[i]] = places[order[i - 1]] + (isEqual ? 0 : 1);
    }
    return places;
}

}  // namespace engine
