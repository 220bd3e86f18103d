// Writes records as XML, and reads them back.
#include "common/RecordValue.h"
#include "common/TextUtil.h"
#include "engine/Files.h"
#include "engine/Format.h"
#include "engine/Log.h"

#include <libxml/parser.h>

#include <memory>

namespace RORUR::Common::XmlUtil {
namespace {

using namespace wire;
using Document = std::unique_ptr<xmlDoc, void (*)(xmlDoc*)>;

// Takes over a text that libxml2 has allocated. The String is made before `owned` frees the text.
// Null gives "".
String taken(xmlChar* text) {
    std::unique_ptr<xmlChar, xmlFreeFunc> owned(text, xmlFree);
    return text ? reinterpret_cast<const char*>(text) : "";
}

void writeFields(xmlNode* into, const Record& record);

// What is none is left out, but keeps its place in a list.
void writeValue(xmlNode* parent, const std::string& name, const Field& field, int depth, const void* at) {
    // For a plain list field, the list itself comes with depth 1 and its elements with depth 0, so
    // only the elements count as in a list.
    bool isInList = depth < field.depth;  // fewer arrays stand around it than around the whole field
    bool hasValue = !isNone(field, depth, at);
    if (!hasValue && !isInList) return;

    xmlNode* node = xmlNewChild(parent, nullptr, BAD_CAST name.c_str(), nullptr);
    if (!hasValue) {
        // Without this node, later elements would move up by one when read back.
        xmlNewProp(node, BAD_CAST "nil", BAD_CAST "true");
    } else if (depth > 0) {
        auto& list = *static_cast<const List*>(at);
        for (int i = 0; i < list.size(); ++i) writeValue(node, "item", field, depth - 1, list.at(i));
    } else if (field.kind == Kind::Record) {
        // The first star gives the Ref, the second its record. hasValue has already ruled out an
        // empty Ref.
        writeFields(node, **static_cast<const Ref<Record>*>(at));
    } else if (field.kind == Kind::Text) {
        // This call takes raw text, so & and < need no escaping here. The content argument of
        // xmlNewChild() would need it.
        xmlNodeAddContent(node, BAD_CAST static_cast<const String*>(at)->c_str());
    } else {
        xmlNodeAddContent(node, BAD_CAST textOf(field.kind, at).c_str());
    }
}

void writeFields(xmlNode* into, const Record& record) {
    record.GetTable().each(
        [&](const Field& field) { writeValue(into, std::string(field.name), field, field.depth, field.in(record)); });
}

bool readFields(xmlNode* from, Record& record);

// Stores the number and returns true, or returns false if the text is no number or doesn't fit the
// kind. In the latter case the field has already been changed.
bool readNumber(const String& text, Kind kind, void* at) {
    if (isReal(kind)) {
        std::optional<double> real = Format::toReal(text);
        if (real) set(kind, at, *real);
        return real.has_value();
    }

    std::optional<int64_t> whole = Format::toWhole(text);
    // Bool takes these two words besides whole numbers.
    if (kind == Kind::Bool && text == "true") whole = 1;
    if (kind == Kind::Bool && text == "false") whole = 0;
    if (whole) set(kind, at, *whole);
    // Reading the field back shows whether it fits: 300 put into a one-byte field comes back as
    // another number, so it is refused.
    return whole && longOf(kind, at) == *whole;  // a number that is too large has been cut
}

bool readValue(xmlNode* node, const Field& field, int depth, void* at) {
    // Only the presence of the attribute counts, not its value. A list element was added just
    // before this call, so it stays zero or none and keeps its place.
    if (xmlHasProp(node, BAD_CAST "nil")) return true;
    if (depth > 0) {
        auto& list = *static_cast<List*>(at);
        // Done before looking for children, so a node without any gives an empty list, not one
        // that is none.
        list.begin(field, depth);
        // Goes by element nodes only, which passes over the white space of indented XML. Their
        // names aren't checked.
        for (xmlNode* item = xmlFirstElementChild(node); item; item = xmlNextElementSibling(item))
            if (!readValue(item, field, depth - 1, list.add(field, depth))) return false;
        return true;
    }

    if (field.kind == Kind::Record) {
        auto& record = *static_cast<Ref<Record>*>(at);
        record = field.record->make();
        return readFields(node, *record);
    }

    String text = taken(xmlNodeGetContent(node));
    if (field.kind != Kind::Text) return readNumber(text, field.kind, at);
    *static_cast<String*>(at) = text;
    return true;
}

// Stops at the first value that can't be read; fields read before it keep their new values.
// Unknown names are passed over, and fields without a node stay as they are.
bool readFields(xmlNode* from, Record& record) {
    for (xmlNode* node = xmlFirstElementChild(from); node; node = xmlNextElementSibling(node)) {
        const Field* field = record.GetTable().find(reinterpret_cast<const char*>(node->name));
        if (field && !readValue(node, *field, field->depth, field->in(record))) return false;
    }
    return true;
}

}  // namespace

String ToXmlString(const Record& record) {
    Document document(xmlNewDoc(BAD_CAST "1.0"), xmlFreeDoc);
    xmlNode* root = xmlNewNode(nullptr, BAD_CAST std::string(record.GetTable().name).c_str());
    // From here on the document owns the root, and frees it with all nodes below.
    xmlDocSetRootElement(document.get(), root);
    writeFields(root, record);
    xmlChar* text = nullptr;
    int size = 0;
    constexpr int kIndented = 1;
    xmlDocDumpFormatMemoryEnc(document.get(), &text, &size, "UTF-8", kIndented);
    return taken(text);
}

bool Export(const std::string& path, const Record& record) { return files::write(path, ToXmlString(record)); }

bool read(std::string_view xml, Record& record) {
    constexpr int kQuiet = XML_PARSE_NONET | XML_PARSE_NOERROR | XML_PARSE_NOWARNING;
    Document document(xmlReadMemory(xml.data(), int(xml.size()), nullptr, nullptr, kQuiet), xmlFreeDoc);
    bool isRead = false;
    try {
        // The name of the root isn't compared with that of the table; only the fields decide.
        isRead = document && readFields(xmlDocGetRootElement(document.get()), record);
    } catch (const std::exception& error) {
        logWarning(error.what());
    }
    // Empty input also returns false, but without a warning.
    if (!isRead && !xml.empty()) logWarning("this XML is no ", record.GetTable().name);
    return isRead;
}

}  // namespace RORUR::Common::XmlUtil
