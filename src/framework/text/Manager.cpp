#include "framework/text/Manager.h"

#include "common/JsonData.h"
#include "engine/Log.h"
#include "framework/Localize.h"

namespace RORUR::Text {
namespace {

constexpr const char* kMissing = "[未設定]";

struct Tables : Object {
    Manager::OnCustomKeywordDelegate onCustomKeyword_;
    Map<String, String> texts_, systemTexts_;
    Array<String> customTag_;
};
Ref<Tables> instance_;

struct Arguments {
    const Format::Argument* all = nullptr;
    int count = 0;
};

// "[tag key]" in a text.
struct Keyword {
    size_t begin, end;
    std::string_view tag, key;
};

bool isBlank(char c) { return c == ' ' || (c >= '\t' && c <= '\r'); }
bool isKey(char c) { return isalnum(uint8_t(c)) || c == '_' || c == '='; }

// The keyword that begins here, if there is one with one of these tags.
std::optional<Keyword> keywordAt(std::string_view text, size_t begin, const Array<String>& tags) {
    size_t at = begin + 1;
    // Goes on while the test holds, and returns what it has passed.
    auto readWhile = [&](auto test) {
        size_t from = at;
        while (at < text.size() && test(text[at])) ++at;
        return text.substr(from, at - from);
    };

    std::string_view tag = readWhile([](char c) { return !isBlank(c) && c != '[' && c != ']'; });
    std::string_view gap = readWhile(isBlank);
    std::string_view key = readWhile(isKey);
    readWhile(isBlank);
    if (gap.empty() || key.empty() || at == text.size() || text[at] != ']' || !tags.contains(tag)) return {};
    return Keyword{begin, at + 1, tag, key};
}

std::optional<Keyword> nextKeyword(std::string_view text, size_t from, const Array<String>& tags) {
    for (size_t at = text.find('[', from); at != text.npos; at = text.find('[', at + 1))
        if (auto keyword = keywordAt(text, at, tags)) return keyword;
    return {};
}

std::string valueOf(const Keyword& keyword, std::string_view asWritten, const Arguments& params) {
    if (keyword.tag == "key") return std::string(Manager::GetTextOriginal(keyword.key));
    if (keyword.tag == "sys") return std::string(instance_->systemTexts_.get(keyword.key, kMissing));

    // "arg": its key is the number of an argument.
    auto index = Format::toWhole(keyword.key);
    return index && *index >= 0 && *index < params.count ? params.all[*index].plain() : std::string(asWritten);
}

std::string replaceKeywords(std::string_view text, const Arguments& params) {
    static const Array<String> kTags = {"arg", "key", "sys"};
    std::string made;
    size_t at = 0;
    while (auto keyword = nextKeyword(text, at, kTags)) {
        made += text.substr(at, keyword->begin - at);
        made += valueOf(*keyword, text.substr(keyword->begin, keyword->end - keyword->begin), params);
        at = keyword->end;
    }
    made += text.substr(at);
    return made;
}

// Each keyword is offered to the callback once, from left to right, also when it stays.
String replaceCustomKeywords(String text) {
    auto callback = instance_->onCustomKeyword_;
    if (!callback || instance_->customTag_.empty()) return text;
    engine::guarded([&] {
        size_t from = 0;
        while (auto keyword = nextKeyword(text, from, instance_->customTag_)) {
            from = keyword->begin + 1;  // not the end, as the callback may put a shorter text there
            text = callback(text, int(keyword->begin), int(keyword->end - keyword->begin), keyword->tag, keyword->key);
        }
    });
    return text;
}

String process(const String& text, const Arguments& params) {
    if (text.isNone()) return "";
    bool isPlain = text.view().find_first_of("{}[") == std::string_view::npos;
    if (isPlain) return text;

    // If one of the {0} can't be filled, all of them stay as they are.
    auto formatted = Format::tryText(text, params.all, params.count);
    return replaceCustomKeywords(replaceKeywords(formatted ? *formatted : text.view(), params));
}

}  // namespace

void Manager::Initialize(const String& customTag) {
    if (instance_) return;
    instance_ = New<Tables>();
    SetCustomTag(customTag);
}

void Manager::Terminate() { instance_ = nullptr; }
bool Manager::IsSetup() { return instance_ && !instance_->texts_.empty(); }
String Manager::CustomTag() { return String::join("|", instance_->customTag_); }
void Manager::SetCustomTag(const String& customTag) {
    instance_->customTag_ = customTag.empty() ? Array<String>(0) : customTag.split("|");
}
void Manager::SetOnCustomKeyword(const OnCustomKeywordDelegate& callback) { instance_->onCustomKeyword_ = callback; }

String Manager::GetTextOriginal(const String& key) {
    if (const String* text = instance_->texts_.find(key)) return *text;
    static Map<String, bool> missing;
    if (missing.insert(key, true)) logError("no text has the key ", key);
    return kMissing;
}

String Manager::Process(const String& text) { return process(text, {}); }
bool Manager::Exists(const String& key) { return instance_->texts_.contains(key); }
const Map<String, String>& Manager::GetTextDic() { return instance_->texts_; }

void Manager::AddJson(std::string_view jsonText) {
    auto data = Common::Json::Data::CreateFromJsonText(jsonText);
    if (!data || data->JsonType() != Common::Json::Type::Dictionary) return logError("a table of texts is no JSON object");

    // An entry that is no text is logged, and the rest still comes in.
    for (auto& [key, text] : data->Dict()) engine::guarded([&] { instance_->texts_[key] = text->GetString(); });
}

void Manager::SetJson(std::string_view jsonData) {
    Clear();
    AddJson(jsonData);
}

void Manager::Clear() { instance_->texts_.clear(); }

void Manager::SetSystemData(const String& key, const String& text) { instance_->systemTexts_[key] = text; }
void Manager::RemoveSystemData(const String& key) { instance_->systemTexts_.remove(key); }
String Manager::GetSystemData(const String& key) { return instance_->systemTexts_.get(key); }
void Manager::ClearSystem() { instance_->systemTexts_.clear(); }

}  // namespace RORUR::Text

String engine::textOf(const String& key, const Format::Argument* arguments, int count) {
    using RORUR::Text::Manager;
    // A screen that is opened without the rest of the game has to load the texts itself.
    if (!Manager::IsSetup()) Palvo::Base::Localize::Manager::LoadTexts();
    return RORUR::Text::process(Manager::GetTextOriginal(key), {arguments, count});
}
