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

// A keyword in a text: "[word key]".
struct Tag {
    size_t begin, end;
    std::string_view word, key;
};

bool isBlank(char c) { return c == ' ' || (c >= '\t' && c <= '\r'); }
bool isKey(char c) { return isalnum(uint8_t(c)) || c == '_' || c == '='; }

std::optional<Tag> tagAt(std::string_view text, size_t begin, const Array<String>& words) {
    size_t at = begin + 1;
    auto pass = [&](auto test) {
        size_t from = at;
        while (at < text.size() && test(text[at])) ++at;
        return text.substr(from, at - from);
    };
    std::string_view word = pass([](char c) { return !isBlank(c) && c != '[' && c != ']'; });
    bool apart = !pass(isBlank).empty();
    std::string_view key = pass(isKey);
    pass(isBlank);
    if (!apart || key.empty() || at == text.size() || text[at] != ']' || !words.contains(word)) return {};
    return Tag{begin, at + 1, word, key};
}

std::optional<Tag> nextTag(std::string_view text, size_t from, const Array<String>& words) {
    for (size_t at = text.find('[', from); at != text.npos; at = text.find('[', at + 1))
        if (auto tag = tagAt(text, at, words)) return tag;
    return {};
}

std::string valueOf(const Tag& tag, std::string_view itself, const Arguments& params) {
    if (tag.word == "key") return std::string(Manager::GetTextOriginal(tag.key));
    if (tag.word == "sys") return std::string(instance_->systemTexts_.get(tag.key, kMissing));
    auto index = Format::toWhole(tag.key);
    return index && *index >= 0 && *index < params.count ? params.all[*index].plain() : std::string(itself);
}

std::string replaceTags(std::string_view text, const Arguments& params) {
    static const Array<String> kWords = {"arg", "key", "sys"};
    std::string made;
    size_t at = 0;
    while (auto tag = nextTag(text, at, kWords)) {
        made += text.substr(at, tag->begin - at);
        made += valueOf(*tag, text.substr(tag->begin, tag->end - tag->begin), params);
        at = tag->end;
    }
    made += text.substr(at);
    return made;
}

// Each keyword is offered once, from left to right, also when it stays.
String replaceKeywords(String text) {
    auto callback = instance_->onCustomKeyword_;
    if (!callback || instance_->customTag_.empty()) return text;
    engine::guarded([&] {
        size_t from = 0;
        while (auto tag = nextTag(text, from, instance_->customTag_)) {
            from = tag->begin + 1;
            text = callback(text, int(tag->begin), int(tag->end - tag->begin), tag->word, tag->key);
        }
    });
    return text;
}

String process(const String& text, const Arguments& params) {
    if (text.view().find_first_of("{}[") == std::string_view::npos) return text ? text : "";
    auto formatted = Format::tryText(text, params.all, params.count);
    return replaceKeywords(replaceTags(formatted ? *formatted : text.view(), params));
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
    // A screen that somebody looks at without the rest of the game.
    if (!Manager::IsSetup()) Palvo::Base::Localize::Manager::LoadTexts();
    return RORUR::Text::process(Manager::GetTextOriginal(key), {arguments, count});
}
