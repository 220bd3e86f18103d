#include "sandbox/server/host/Pages.h"

#include "engine/Array.h"
#include "engine/Files.h"
#include "engine/String.h"
#include "sandbox/master/Rows.h"
#include "sandbox/server/host/Https.h"

namespace sandbox {

static const std::string kPages = tablePath("server/pages.tsv");

// How pages look in a browser. The game gives them its own look.
constexpr const char* kLook = R"(<meta name="viewport" content="width=device-width">
<style>body { font: 1.1em sans-serif; max-width: 36em; margin: 2em auto; padding: 0 1em } a { display: block }</style>)";

// What the consent service sends: the versions of its legal texts (L) and of its list of countries (C), that list, or the
// addresses of the texts. The client reads it as ASCII, so it must not hold anything else.
static std::string consentDocument(const std::string& query, const std::string& pages) {
    if (query.find("action=legals-version") != query.npos) return R"({"L":2,"C":1})";
    if (query.find("action=agegate") != query.npos)
        return R"({"countries":[{"id":"FR","age":16,"type":"consent"},{"id":"DE","age":16,"type":"consent"},)"
               R"({"id":"US","age":13,"type":"notice"}]})";
    return R"({"PP":")" + pages + R"(privacy","TOU":")" + pages + R"(terms","MGF":")" + pages + R"(photo-terms"})";
}

// The last line of pages.tsv whose name the address begins with: "title|body" in three languages.
// The file is sorted, so the last one has the longest name: "help/auto/stop" comes after "help/" and "help/auto/".
static String rowFor(const String& name, const std::string& language) {
    int column = language.starts_with("en") ? 2 : language.starts_with("zh") ? 3 : 1;
    String found;
    for (auto& line : String(files::read(kPages).value_or("")).split("\n")) {
        auto cells = line.split("\t");
        bool isPage = cells.size() == 4;  // a name and three languages
        if (isPage && name.startsWith(cells[0])) found = cells[column];
    }
    return found;
}

std::optional<std::string> pageFor(const Incoming& in, const std::string& pages) {
    constexpr std::string_view kFolder = "pages/";
    if (in.path == "consent") return consentDocument(in.fields, pages);

    bool isNews = in.path.ends_with("/webview/info/");  // the client builds the address of the news by itself
    if (!isNews && !in.path.starts_with(kFolder)) return {};
    String row = rowFor(isNews ? "notices" : in.path.substr(kFolder.size()), in.language);
    if (row.empty()) return {};

    // A link to webview:// doesn't open a page: the game gets it as a message.
    String messages = String(pages).replace("http://", "webview://");
    String text = row.replace("{pages}", pages).replace("{message}", messages);
    auto parts = text.split("|");

    bool isBrowser = in.isPlain;  // the game itself never comes by plain HTTP
    String look = isBrowser ? kLook : "";
    String heading = isBrowser ? "<h1>" + parts[0] + "</h1>" : String("");
    return std::string("<!DOCTYPE html><html><head><meta charset=\"utf-8\"><title>" + parts[0] + "</title>" + look +
                       "</head><body>" + heading + parts[1] + "</body></html>");
}

}  // namespace sandbox
