// Makes the classes of the wire from the tables in src/api: make-api FILE.api... --out FOLDER
// The language of the tables is told in src/api/README.md.
#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <map>
#include <memory>
#include <set>
#include <sstream>
#include <string>
#include <string_view>
#include <vector>

using std::string, std::vector;
namespace fs = std::filesystem;

struct Class;

// Where something stood in its table, kept so that a fault found long after reading can still be
// reported as file:line.
struct Place {
    string file;
    int line = 0;
};

struct Field {
    Place place;
    string type, name;        // its key on the wire
    string member{};          // what the code calls it
    int depth = 0;            // int[][] has 2
    bool binary = false;      // comes in binary replies only
    bool gaps = false;        // a list whose rows are found by position, so null rows stay
    // Null until resolve() looks the type up. The writers take null to mean a scalar and then ask
    // kScalars.at(), so an unknown type must not get that far.
    Class* record = nullptr;  // for a type that is no scalar
    vector<string> places{};  // names of what stands in a list; "|" begins the next inner list, "-" has no name
};

// A record or a call. base, reply and twin are names as they were read; parent, replyClass and
// twinClass are what resolve() finds for them, and point to objects that `classes` owns.
struct Class {
    Place place;
    string space, name, base{};
    vector<Field> fields{};
    Class* parent = nullptr;
    // Of a request only:
    bool isRequest = false;
    // What a call has when its line gives no option for it. seconds stays text, as it is only
    // copied into the source that is written.
    string path{}, server = "sim", key = "Account", seconds = "15", reply{}, twin{};
    bool post = false, session = false, binary = false;
    Class *replyClass = nullptr, *twinClass = nullptr;

    string full() const { return space + "." + name; }
};

// One table and its classes, in the order in which their structs are written. They share one
// namespace: the writers take that of the first class for the whole file.
struct File {
    string stem;
    vector<Class*> classes{};
};

// The C++ type and the kind in the run-time table.
const std::map<string, std::pair<string, string>> kScalars{
    {"bool", {"bool", "Bool"}},
    {"byte", {"uint8_t", "Byte"}},
    {"sbyte", {"int8_t", "SByte"}},
    {"short", {"int16_t", "Short"}},
    {"int", {"int", "Int"}},
    {"long", {"int64_t", "Long"}},
    {"float", {"float", "Float"}},
    {"double", {"double", "Double"}},
    {"text", {"String", "Text"}},
    {"sec", {"double", "Sec"}},
    {"msec", {"double", "Msec"}},
};

const std::set<string> kReserved{"alignas", "and", "asm", "auto", "bool", "break", "case", "catch", "char", "class", "concept",
    "const", "continue", "default", "delete", "do", "double", "else", "enum", "explicit", "export", "extern", "false", "float",
    "for", "friend", "goto", "if", "inline", "int", "long", "mutable", "namespace", "new", "not", "operator", "or", "private",
    "protected", "public", "register", "requires", "return", "short", "signed", "sizeof", "static", "struct", "switch",
    "template", "this", "throw", "true", "try", "typedef", "typename", "union", "unsigned", "using", "virtual", "void",
    "volatile", "while", "xor"};

// Held by pointer, so that the addresses in byName, File and Field stay good while the vector
// grows.
vector<std::unique_ptr<Class>> classes;
std::map<string, Class*> byName;  // by full name
int faults = 0;

// Work goes on after a report, so one run can show several faults. main() looks at the count
// afterwards and writes nothing unless it is 0.
void report(const Place& place, const string& what) {
    fprintf(stderr, "%s:%d: %s\n", place.file.c_str(), place.line, what.c_str());
    ++faults;
}

// ---- Reading

Class* addClass(const Place& place, const string& space, const string& name) {
    Class* made = classes.emplace_back(new Class{place, space, name}).get();
    // When the name is taken, emplace leaves the first class in the map. The new one is returned
    // all the same, so that its fields have somewhere to go and the rest of the file can be read.
    auto [at, isNew] = byName.emplace(made->full(), made);
    if (!isNew) report(place, name + " is there already, in " + at->second->place.file);
    return made;
}

void readOption(Class& call, const string& word) {
    // Without "=" find gives npos, and npos + 1 is 0, so value is then the whole word. Only
    // "server=" and "twin=" use it.
    string value = word.substr(word.find('=') + 1);
    if (word.ends_with(".do")) call.path = word;
    else if (word == "post") call.post = true;
    else if (word == "session") call.session = true;
    else if (word == "binary") call.binary = true;
    else if (word == "key=default") call.key = "Default";
    else if (word == "key=none") call.key = "None";
    else if (word.starts_with("server=")) call.server = value;
    else if (word.starts_with("twin=")) call.twin = value;
    else if (word.back() == 's' && word.find_first_not_of("0123456789") == word.size() - 1)
        call.seconds = word.substr(0, word.size() - 1);
    else report(call.place, "a call has no option " + word);
}

// Takes the words by value because it cuts them. "int[] list as items = a b" first gives the
// member "items", is cut to "int[] list = a b", and then gives the places a and b.
Field readField(const Place& place, vector<string> words) {
    Field field{place, words[0], words.size() > 1 ? words[1] : ""};
    field.member = field.name;

    if (words.size() > 3 && words[2] == "as") {
        field.member = words[3];
        words.erase(words.begin() + 2, words.begin() + 4);
    }

    field.binary = words.size() == 3 && words[2] == "binary";
    field.gaps = words.size() == 3 && words[2] == "gaps";
    if (words.size() > 3 && words[2] == "=") field.places.assign(words.begin() + 3, words.end());
    // Too few words, or words after the name that none of the forms above took up.
    if (words.size() < 2 || (words.size() > 2 && !field.binary && !field.gaps && field.places.empty()))
        report(place, "a field is a type and a name");

    // "int[][]" becomes "int" with depth 2. kScalars and find() know only the bare type.
    for (; field.type.ends_with("[]"); ++field.depth) field.type.resize(field.type.size() - 2);
    if (!field.places.empty() && (field.depth < 1 || field.depth > 2))
        report(place, "only places in a list or in its lists have names");
    return field;
}

// An indented line is a field of the class opened last; other lines open something. A call waits
// in `request` from its own line to its "reply" line, and only there joins the classes of the
// file.
File readFile(const string& path) {
    File file{fs::path(path).stem()};
    Place place{path};
    string space;
    Class *current = nullptr, *request = nullptr;  // what the next fields belong to; the call that still lacks its reply

    std::ifstream input(path);
    for (string line; std::getline(input, line);) {
        ++place.line;
        std::istringstream stream(line.substr(0, line.find('#')));
        vector<string> words{std::istream_iterator<string>(stream), {}};
        if (words.empty()) continue;

        string what = words[0];
        // No record or call may begin while a call waits for its reply. Forgetting the request
        // keeps it from being reported again at the end.
        if (request && (what == "record" || what == "call")) {
            report(request->place, "this call has no reply");
            request = nullptr;
        }

        if (isspace((unsigned char)line[0])) {
            if (current) current->fields.push_back(readField(place, words));
            else report(place, "this field belongs to nothing");
        } else if (what == "namespace" && words.size() == 2 && space.empty()) {
            space = words[1];
        } else if (space.empty()) {
            report(place, "the first line names the namespace");
            return file;
        } else if (what == "record" && (words.size() == 2 || (words.size() == 4 && words[2] == ":"))) {
            current = addClass(place, space, words[1]);
            if (words.size() == 4) current->base = words[3];
            file.classes.push_back(current);
        } else if (what == "call" && words.size() >= 2) {
            // "call Foo post 30s" makes the class FooRequest with the path "Foo.do", the reply
            // "FooResponse", post set and 30 seconds. The options come last, so that one ending in
            // ".do" can replace the path.
            request = current = addClass(place, space, words[1] + "Request");
            request->isRequest = true;
            request->path = words[1] + ".do";
            request->reply = words[1] + "Response";
            for (size_t i = 2; i < words.size(); ++i) readOption(*request, words[i]);
        } else if (what == "reply" && request && words.size() <= 2) {
            // "reply Name" points to a record defined elsewhere, so a field below it belongs to
            // nothing and is reported. A bare "reply" opens a new class, which takes the fields
            // that follow.
            if (words.size() == 2) {
                request->reply = words[1];
                current = nullptr;
            } else {
                current = addClass(place, space, request->reply);
                current->base = "RORUR.Http.Response";
                file.classes.push_back(current);
            }
            file.classes.push_back(request);
            request = nullptr;
        } else {
            report(place, "not understood: " + line);
        }
    }

    if (request) report(request->place, "this call has no reply");
    return file;
}

// ---- Checking

// In its own namespace, then in those around it, then among the shared records.
Class* find(string space, const string& name) {
    // For "X" in "A.B" this tries "A.B.X" and "A.X", then "X" as a full name, and last the shared
    // records. The test for a dot must come before the resize: without a dot rfind gives npos, a
    // length at which resize throws.
    for (;; space.resize(space.rfind('.'))) {
        if (auto at = byName.find(space + "." + name); at != byName.end()) return at->second;
        if (space.find('.') == string::npos) break;
    }
    for (string full : {name, "Palvo.HttpRequest." + name})
        if (auto at = byName.find(full); at != byName.end()) return at->second;
    return nullptr;
}

// A name that is not there is a fault here, but null is still returned. That is why check() stops
// before anything follows these pointers.
Class* need(const Place& place, const string& space, const string& name) {
    Class* found = find(space, name);
    if (!found) report(place, "there is no " + name);
    return found;
}

// Goes by the name in the code, through the class itself and then up its parents. A null class has
// no fields, so the parent of a class without one may be passed.
const Field* findField(const Class* c, const string& name) {
    for (; c; c = c->parent)
        for (const Field& field : c->fields)
            if (field.member == name) return &field;
    return nullptr;
}

void resolve(Class& c) {
    if (!c.base.empty()) c.parent = need(c.place, c.space, c.base);
    // C++ wants a base defined before what derives from it, and records are written in the order
    // of their table. The >= also catches a record that names itself. A base from another file
    // comes in through its header.
    if (c.parent && c.parent->place.file == c.place.file && c.parent->place.line >= c.place.line)
        report(c.place, c.base + " must stand above");
    if (c.isRequest) c.replyClass = need(c.place, c.space, c.reply);
    if (!c.twin.empty()) c.twinClass = need(c.place, c.space, c.twin + "Request");
    for (Field& field : c.fields)
        if (!kScalars.contains(field.type)) field.record = need(field.place, c.space, field.type);
}

// Places become methods beside the members, so both share one set of names, and none may repeat a
// field of a parent.
void checkFields(const Class& c) {
    std::set<string> seen;
    auto add = [&](const Place& place, const string& name) {
        if (!seen.insert(name).second || findField(c.parent, name)) report(place, name + " is there already");
    };
    for (const Field& field : c.fields) {
        add(field.place, field.member);
        for (const string& name : field.places)
            if (name != "-" && name != "|") add(field.place, name);
        if (c.isRequest && (field.record || field.depth > 1))
            report(field.place, "a call sends numbers, texts and lists of them only");
    }
}

// One reply class serves both modes: it takes over the keys that only the twin's reply has.
void joinTwin(Class& request) {
    for (const Field& field : request.twinClass->fields)
        if (!findField(&request, field.name)) report(request.place, "its twin sends " + field.name + ", which this call lacks");
    Class& reply = *request.replyClass;
    // Copies take their record pointers along, so resolve() must have run. For a key that both
    // replies have, records are compared by identity and scalars by the name of their type, and
    // the depth must agree.
    for (const Field& field : request.twinClass->replyClass->fields) {
        const Field* own = findField(&reply, field.name);
        if (!own) reply.fields.push_back(field);
        else if (own->record != field.record || (!field.record && own->type != field.type) || own->depth != field.depth)
            report(own->place, field.name + " is another type in the twin's reply: " + field.type);
    }
}

void check() {
    // Every class is resolved before the next pass, since checkFields follows parents. After a
    // fault some pointers are null, hence the return.
    for (auto& c : classes) resolve(*c);
    if (faults) return;
    for (auto& c : classes) checkFields(*c);
    for (auto& c : classes)
        if (c->twinClass) joinTwin(*c);
}

// ---- Writing

string cppSpace(string space) {
    string made;
    for (size_t i = 0; i < space.size(); ++i) {
        if (space[i] == '_' && isupper((unsigned char)space[i + 1])) continue;  // reserved in C++
        made += space[i] == '.' ? "::" : string(1, space[i]);
    }
    return made;
}

string memberName(const Class& c, const Field& field) {
    // A member named like its class would clash with the constructor, so it gets a "_" as reserved
    // words do: "default" becomes "default_". The key on the wire stays as it was.
    return kReserved.contains(field.member) || field.member == c.name ? field.member + "_" : field.member;
}

// A name of the same or an outer namespace is short, unless another one hides it.
string nameIn(const Class& c, const Class& other) {
    // The dots at the ends keep "A.Bc" from counting as inside "A.B". The short name must also
    // lead find() to the same class, and no field may bear it, or it would mean something else in
    // the struct.
    bool near =
        (c.space + ".").starts_with(other.space + ".") && find(c.space, other.name) == &other && !findField(&c, other.name);
    return near ? other.name : "::" + cppSpace(other.full());
}

string typeOf(const Class& c, const Field& field) {
    // resolve() has given a record to each type that kScalars lacks, so at() finds its entry. A
    // depth of 2 turns int into Array<Array<int>>.
    string type = field.record ? "Ref<" + nameIn(c, *field.record) + ">" : kScalars.at(field.type).first;
    for (int i = 0; i < field.depth; ++i) type = "Array<" + type + ">";
    return type;
}

bool isNumber(const Field& field) { return !field.depth && !field.record && field.type != "text"; }

string parameters(const Class& c) {
    string list;
    for (const Field& field : c.fields) {
        string type = isNumber(field) ? typeOf(c, field) : "const " + typeOf(c, field) + "&";
        list += (list.empty() ? "" : ", ") + type + " " + memberName(c, field);
    }
    return list;
}

// Keeps the order of parameters(), so that the result can be handed to that constructor: the
// prefix "fields." gives "fields.a, fields.b, fields.c".
string names(const Class& c, const string& prefix = "") {
    string list;
    for (const Field& field : c.fields) list += (list.empty() ? "" : ", ") + prefix + memberName(c, field);
    return list;
}

// Three values and more can't be told apart by position, so Create takes them by name.
bool hasNamedFields(const Class& c) { return c.fields.size() >= 3; }

string createParameters(const Class& c) { return hasNamedFields(c) ? "const Fields& fields" : parameters(c); }

void writeMembers(std::ostream& out, const Class& c, const char* indent) {
    for (const Field& field : c.fields)
        out << indent << typeOf(c, field) << " " << memberName(c, field) << (isNumber(field) ? " = 0;\n" : ";\n");
}

// What is missing reads as 0.
void writePlaces(std::ostream& out, const Class& c, const Field& field) {
    Field element = field;
    element.depth = 0;
    int list = 0, index = 0;

    // For the places "a b | - c" in a field f of depth 2, a() reads f.get(0).get(0), b() reads
    // f.get(0).get(1) and c() reads f.get(1).get(1): "-" writes nothing but still counts.
    for (const string& name : field.places) {
        if (name == "|") {
            ++list;
            index = 0;
            continue;
        }
        if (name != "-") {
            out << "    " << typeOf(c, element) << " " << name << "() const { return " << memberName(c, field);
            if (field.depth == 2) out << ".get(" << list << ")";
            out << ".get(" << index << "); }\n";
        }
        ++index;
    }
}

void writeStruct(std::ostream& out, const Class& c) {
    string base = c.isRequest ? "RORUR::Http::Request" : c.parent ? nameIn(c, *c.parent) : "wire::Record";
    out << "\nstruct " << c.name << " : " << base << " {\n    " << c.name << "();\n";

    if (c.isRequest) {
        if (!c.fields.empty()) out << "    explicit " << c.name << "(" << parameters(c) << ");\n";
        if (hasNamedFields(c)) {
            out << "    struct Fields {\n";
            writeMembers(out, c, "        ");
            out << "    };\n    explicit " << c.name << "(const Fields& fields);\n";
        }
        out << "    static Ref<" << c.name << "> Create();\n";
        if (!c.fields.empty()) out << "    static Ref<" << c.name << "> Create(" << createParameters(c) << ");\n";
        out << "    using Response = " << nameIn(c, *c.replyClass) << ";\n";
        if (c.twinClass) out << "    using Twin = " << nameIn(c, *c.twinClass) << ";\n";
    }

    out << "    const wire::Table& GetTable() const override;\n";
    writeMembers(out, c, "    ");
    for (const Field& field : c.fields) writePlaces(out, c, field);
    out << "};\n";
}

// Writes a line for each class, between `before` and `after`, in one block for each namespace.
void writeDeclared(std::ostream& out, const std::set<Class*>& all, const string& before, const string& after) {
    // The set is ordered by address, which may change from run to run. Sorting by namespace and
    // name gives the same text each time, so that save() can tell that nothing has changed.
    std::map<string, std::set<string>> spaces;
    for (Class* c : all) spaces[c->space].insert(c->name);
    for (auto& [space, in] : spaces) {
        out << "namespace " << cppSpace(space) << " {\n";
        for (const string& name : in) out << before << name << after << "\n";
        out << "}\n";
    }
}

string headerOf(const Class& c) { return "api/" + fs::path(c.place.file).stem().string() + ".h"; }

string header(const File& file) {
    std::set<string> includes;
    std::set<Class*> declared;
    for (Class* c : file.classes) {
        // A base must be complete where a class derives from it, so its header is included.
        // Records in fields, replies and twins are only declared.
        includes.insert(c->isRequest ? "api/Request.h" : c->parent ? headerOf(*c->parent) : "common/Record.h");
        declared.insert(c);
        for (const Field& field : c->fields)
            if (field.record) declared.insert(field.record);
        for (Class* other : {c->replyClass, c->twinClass})
            if (other) declared.insert(other);
    }

    // A parent in the same file would make the header include itself.
    includes.erase("api/" + file.stem + ".h");
    std::ostringstream out;
    out << "#pragma once\n// Made from " << file.stem << ".api\n\n";
    for (const string& name : includes) out << "#include \"" << name << "\"\n";
    out << "\n";
    writeDeclared(out, declared, "struct ", ";");

    if (file.classes.empty()) return out.str();
    out << "\nnamespace " << cppSpace(file.classes[0]->space) << " {\n";
    string requests;
    for (Class* c : file.classes) {
        writeStruct(out, *c);
        if (c->isRequest) requests += (requests.empty() ? "\n    ::" : ",\n    ::") + cppSpace(c->full());
    }

    out << "\n}\n";
    if (!requests.empty()) out << "\nusing " << file.stem << "Calls = wire::Types<" << requests << ">;\n";
    return out.str();
}

// Must give the name that writeTable defines and writeDeclared announces: the class name with
// "Table" behind it.
string tableOf(const Class* c) { return c ? "&::" + cppSpace(c->full()) + "Table" : "nullptr"; }

void writeTable(std::ostream& out, const Class& c) {
    out << "\n" << c.name << "::" << c.name << "() = default;\n";
    out << "const wire::Table& " << c.name << "::GetTable() const { return " << c.name << "Table; }\n";
    out << "static const wire::Field k" << c.name << "[] = {\n";

    for (const Field& field : c.fields) {
        out << "    {\"" << field.name << "\", offsetof(" << c.name << ", " << memberName(c, field)
            << "), wire::Kind::" << (field.record ? "Record" : kScalars.at(field.type).second);
        // The values go by position, so one that is needed brings those before it along: a binary
        // int named a in X gives {"a", offsetof(X, a), wire::Kind::Int, 0, nullptr, true}.
        if (field.depth || field.record || field.binary) out << ", " << field.depth;
        if (field.record || field.binary) out << ", " << tableOf(field.record);
        out << (field.binary ? ", true},\n" : field.gaps ? ", false, true},\n" : "},\n");
    }

    // The empty row ends the list, and gives the array an element even when the class has no
    // fields.
    out << "    {}};\n";
    if (c.isRequest)
        out << "static const RORUR::Http::Call k" << c.name << "Call = {\"" << c.path << "\", \"" << c.server
            << "\", RORUR::Http::Call::" << c.key << ", " << c.seconds << ", " << c.post << ", " << c.session << ", " << c.binary
            << ", " << tableOf(c.replyClass) << ", " << tableOf(c.twinClass) << "};\n";

    out << "const wire::Table " << c.name << "Table = {\"" << c.full() << "\", " << tableOf(c.parent) << ", k" << c.name
        << ", []() -> wire::Record* { return new " << c.name << "; }" << (c.isRequest ? ", &k" + c.name + "Call" : "") << "};\n";
}

void writeCreate(std::ostream& out, const Class& c) {
    string type = "Ref<" + c.name + ">";
    out << type << " " << c.name << "::Create() { return Queued(New<" << c.name << ">()); }\n";
    if (c.fields.empty()) return;
    out << c.name << "::" << c.name << "(" << parameters(c) << ")";
    const char* before = "\n    : ";

    for (const Field& field : c.fields) {
        string name = memberName(c, field);
        out << before << name << "(" << name << ")";
        before = ", ";
    }
    out << " {}\n";

    if (hasNamedFields(c))
        out << c.name << "::" << c.name << "(const Fields& fields) : " << c.name << "(" << names(c, "fields.") << ") {}\n";
    out << type << " " << c.name << "::Create(" << createParameters(c) << ") {\n    return Queued(New<" << c.name << ">("
        << (hasNamedFields(c) ? "fields" : names(c)) << "));\n}\n";
}

string source(const File& file) {
    // The tables that this file defines or points at. Its own need the extern line too: a const at
    // namespace level is otherwise private to its .cpp, and Tables.cpp could not link to it.
    std::set<Class*> tables;
    for (Class* c : file.classes) {
        for (Class* other : {c, c->parent, c->replyClass, c->twinClass})
            if (other) tables.insert(other);
        for (const Field& field : c->fields)
            if (field.record) tables.insert(field.record);
    }

    std::ostringstream out;
    out << "// Made from " << file.stem << ".api\n#include \"api/" << file.stem << ".h\"\n\n";
    // The classes have virtual methods, and clang warns about offsetof in such classes.
    out << "#pragma clang diagnostic ignored \"-Winvalid-offsetof\"\n\n";
    writeDeclared(out, tables, "extern const wire::Table ", "Table;");

    if (file.classes.empty()) return out.str();
    out << "\nnamespace " << cppSpace(file.classes[0]->space) << " {\n";
    for (Class* c : file.classes) {
        writeTable(out, *c);
        if (c->isRequest) writeCreate(out, *c);
    }

    out << "\n}\n";
    return out.str();
}

// The list of all tables, without those of the local game server, which are no part of the client.
string index() {
    vector<Class*> all;
    for (auto& c : classes)
        if (fs::path(c->place.file).parent_path().filename() == "api") all.push_back(c.get());
    std::ostringstream out;
    out << "#include \"common/Record.h\"\n\n";
    writeDeclared(out, {all.begin(), all.end()}, "extern const wire::Table ", "Table;");
    out << "\nconst wire::Table* const wire::kTables[] = {\n";
    for (Class* c : all) out << "    " << tableOf(c) << ",\n";
    out << "    nullptr};\n";
    return out.str();
}

// A file that stays the same keeps its date, so that nothing is compiled for it.
void save(const fs::path& path, const string& text) {
    std::ostringstream old;
    if (std::ifstream file(path); file) old << file.rdbuf();
    // A missing file reads as empty, so without exists() an empty text would not be written at
    // all.
    if (old.str() != text || !fs::exists(path)) std::ofstream(path) << text;
}

int main(int argc, char** argv) {
    vector<string> paths(argv + 1, argv + argc);
    if (paths.size() < 3 || paths[paths.size() - 2] != "--out") {
        fprintf(stderr, "make-api FILE.api... --out FOLDER\n");
        return 2;
    }

    fs::path folder = paths.back();
    paths.resize(paths.size() - 2);

    vector<File> files;
    // Names are looked up only after the last file is read, because a table may use records of
    // another, whatever their order on the command line.
    for (const string& path : paths) files.push_back(readFile(path));
    if (!faults) check();
    // Nothing is written yet, so a fault leaves the files of an earlier run as they were.
    if (faults) return 1;

    fs::create_directories(folder);
    for (const File& file : files) {
        save(folder / (file.stem + ".h"), header(file));
        save(folder / (file.stem + ".cpp"), source(file));
    }
    save(folder / "Tables.cpp", index());
}
