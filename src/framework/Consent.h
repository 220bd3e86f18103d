#pragma once

#include "common/Record.h"
#include "engine/Callback.h"

// The legal documents that players outside Japan are asked to agree to; their records are in api/Consent.h.
namespace Palvo::Base::GDPR {

struct HttpRequest {
    struct Result {
        bool mResult = false;
        String mErrorMsg, mData;
    };
    static void Execute(const String& url, const Callback<Result>& onFinish);
};

// Fills the record from a document. False when the document is damaged; the record then has what stood before the damage.
bool Parse(const String& json, wire::Record& record);

struct JsonStore {
    static bool Save(const String& fname, const String& json);
    static String Load(const String& fname);  // none when there is no such document
};

}  // namespace Palvo::Base::GDPR
