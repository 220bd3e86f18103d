#include "sandbox/server/host/Pages.h"

namespace sandbox {

// Bodies are read as ASCII.
static std::string consentDocument(const std::string& query, const std::string& root) {
    if (query.find("action=legals-version") != query.npos) return R"({"L":1,"C":1})";
    if (query.find("action=agegate") != query.npos)
        return R"({"countries":[{"id":"FR","age":16,"type":"consent"},{"id":"DE","age":16,"type":"consent"},)"
               R"({"id":"US","age":13,"type":"notice"}]})";
    std::string pages = root + "pages/";
    return R"({"PP":")" + pages + R"(privacy","TOU":")" + pages + R"(terms","MGF":")" + pages + R"(photo-terms"})";
}

std::optional<std::string> pageFor(const std::string& path, const std::string& query, const std::string& root) {
    if (path == "consent") return consentDocument(query, root);
    if (!path.starts_with("pages/")) return {};
    std::string name = path.substr(6);
    if (name.find_first_of("<>&") != name.npos) return {};
    return "<!DOCTYPE html><html><head><meta charset=\"utf-8\"><title>" + name + "</title></head><body><h1>" + name +
           "</h1><p>ローカルサーバーのページです。</p></body></html>";
}

}  // namespace sandbox
