/*
 * Turns a web page into text with a few label tags, a title and a list of links. libxml parses the
 * page into a tree, and one recursive walk appends words and tag marks to a single text. Titles
 * and links are first read into texts of their own, since their words may not belong in the main
 * one.
 */
#include "common/Html.h"

#include <libxml/HTMLparser.h>
#include <libxml/uri.h>

#include <memory>

namespace {

// Tags, what stands before their content, and after it.
constexpr struct {
    std::string_view tag, before, after;
} kTags[] = {
    {"br", "\n", ""},
    {"p", "", "\n\n"},
    {"div", "", "\n"},
    {"tr", "", "\n"},
    {"li", "・", "\n"},
    {"ul", "", "\n"},
    {"b", "<b>", "</b>"},
    {"strong", "<b>", "</b>"},
    {"h1", "<b>", "</b>\n\n"},
    {"h2", "<b>", "</b>\n\n"},
    {"h3", "<b>", "</b>\n"},
};

std::string_view nameOf(const xmlNode& node) { return reinterpret_cast<const char*>(node.name); }

// Copies a text that the library has made, and frees it.
String taken(xmlChar* text) {
    String copy = text ? reinterpret_cast<const char*>(text) : "";
    xmlFree(text);
    return copy;
}

// Any number of blanks are one, and none at the beginning of a line.
void addWords(std::string& text, const xmlChar* words) {
    // A blank at the end is kept, because the next node may go on with the sentence: "one
    // <b>two</b>" must not lose its space.
    for (const xmlChar* c = words; c && *c; ++c) {
        bool blank = *c == ' ' || *c == '\t' || *c == '\n' || *c == '\r';
        if (!blank) text += char(*c);
        else if (!text.empty() && text.back() != ' ' && text.back() != '\n') text += ' ';
    }
}

void read(const xmlNode* node, HtmlText& page, std::string& text) {
    for (; node; node = node->next) {
        if (node->type == XML_TEXT_NODE) addWords(text, node->content);
        if (node->type != XML_ELEMENT_NODE || nameOf(*node) == "script" || nameOf(*node) == "style") continue;

        if (nameOf(*node) == "title") {
            std::string title;
            read(node->children, page, title);
            page.title = title;
            continue;
        }

        // An anchor without href has no address, and is read below like any other element.
        String address = nameOf(*node) == "a" ? taken(xmlGetProp(node, BAD_CAST "href")) : String();
        if (!address.empty()) {
            std::string words;
            read(node->children, page, words);
            // A link around nothing but an image has no words, and is not listed.
            if (!words.empty()) page.links.add({words, address});
            bool isWithinSentence = !text.empty() && text.back() != '\n';
            if (isWithinSentence) text += words;
            continue;
        }

        // A tag that is not in the table, such as span, adds only its content.
        auto* tag = std::find_if(std::begin(kTags), std::end(kTags), [&](auto& t) { return t.tag == nameOf(*node); });
        if (tag != std::end(kTags)) text += tag->before;
        read(node->children, page, text);
        if (tag != std::end(kTags)) text += tag->after;
    }
}

}  // namespace

HtmlText readHtml(std::string_view page) {
    constexpr int kQuiet = HTML_PARSE_RECOVER | HTML_PARSE_NOERROR | HTML_PARSE_NOWARNING | HTML_PARSE_NONET;
    std::unique_ptr<xmlDoc, void (*)(xmlDoc*)> document(
        htmlReadMemory(page.data(), int(page.size()), nullptr, "UTF-8", kQuiet), xmlFreeDoc);
    HtmlText result{.links = Array<HtmlText::Link>(0)};
    std::string text;
    // Without a document, the title, text and links stay empty.
    if (document) read(xmlDocGetRootElement(document.get()), result, text);
    // Removes the breaks that the last block left: "<p>Hi</p>" was read as "Hi" and two line
    // breaks.
    result.text = String(text).trim();
    return result;
}

String resolveLink(const String& link, const String& pageAddress) {
    // The library returns a new string, which taken() frees, or null on failure.
    return taken(xmlBuildURI(BAD_CAST link.c_str(), BAD_CAST pageAddress.c_str()));
}
