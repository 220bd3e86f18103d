// Finds what the compiler accepts and the house does not. ./test without a name runs it first.
//   an include that runs up: a floor sees only the floors before it in make/floors
//   a state handler (Main_Init, Main_Proc, Main_Term) that names no state of its class: it would never run
//   the key of a text, in T("…") or text("…"), that no table in sandbox/content/texts has; a row of one that lacks a language
//   a text key, a translation or a screen id that stands twice: only one of the two would be found
//   a class that a .cpp defines outside an anonymous namespace: the linker would mix it up with another of its name
//   a ?: that is a whole statement, and statements that are joined by commas
//   the name of a test that begins with a capital
//   a Japanese text in the local server's calls or rules that sandbox/server/translations.tsv lacks
//   a word that the game has another one for: it is struck in sandbox/content/texts/README.md
#include <algorithm>
#include <cctype>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <map>
#include <set>
#include <sstream>
#include <string>
#include <string_view>
#include <vector>

using std::string, std::string_view, std::vector;
namespace fs = std::filesystem;

// The text is a view into File::text, which must neither move nor change while tokens are in use.
// A string literal keeps its opening quote and loses the closing one, so text[0] == '"' tells a
// literal and substr(1) gives what it says.
struct Token {
    string_view text;
    int line;
};

// Of a base only the last word of its name is kept, without template arguments: "public
// ui::Screen<View>" is stored as "Screen".
struct Class {
    string_view name;
    vector<string_view> bases, states;
    bool isQualified = false;  // Outer::Name, which a header has declared
};

struct Handler {
    Token token;
    string_view owner;
    int inClass;  // index in File::classes, or -1 where it is defined outside
};

struct Key {
    string name;  // or how it begins, where the rest is put to it
    bool isWhole;
    int line;
};

struct File {
    string path, text;
    vector<Key> keys;
    vector<std::pair<string, int>> includes;
    vector<Class> classes;
    vector<Handler> handlers;
    vector<Token> exposedClasses;    // at namespace level, outside an anonymous namespace
    vector<Token> announcedClasses;  // class Name;
    vector<Token> japanese;          // string literals that are not ASCII
    vector<Token> screenIds;         // in Page<"…"> and the like
};

const std::set<string, std::less<>> kSandboxSees{"engine", "common", "api", "evaluation", "matchcore", "sandbox"};

// In the order of make/floors. The place in this list is a floor's rank for checkIncludes.
vector<string> floors;
// Files in src go by their path below src, the others by their path from the root. A map never
// moves its entries, so views into File::text and pointers to a File stay good while more files
// are added.
std::map<string, File, std::less<>> files;  // by the name that includes use
int faults = 0;

// The arguments go straight to printf, so a string_view has to be made a string and passed as
// c_str() by the caller.
template <class... A>
void report(const File& file, int line, const char* format, A... args) {
    printf("%s:%d: ", file.path.c_str(), line);
    printf(format, args...);
    puts("");
    ++faults;
}

bool isWord(char c) { return isalnum((unsigned char)c) || c == '_'; }

// Words, signs and texts without comments and preprocessor lines; keeps the includes.
vector<Token> split(File& file) {
    // Signs come out one character at a time, except "::". So "->" is two tokens, "==" is two "=",
    // and ">>" closes two template lists; the checks below count on that.
    vector<Token> tokens;
    string_view s = file.text;
    int line = 1;
    bool lineStart = true;
    size_t i = 0;

    // Each jump that may pass a line end goes through here, so that the line stays right. An end
    // of npos, from something that is never closed, becomes the end of the text.
    auto skipTo = [&](size_t end) {
        end = std::min(end, s.size());
        line += std::count(s.begin() + i, s.begin() + end, '\n');
        i = end;
    };

    while (i < s.size()) {
        char c = s[i];
        if (c == '\n') {
            lineStart = true;
            skipTo(i + 1);
        } else if (isspace((unsigned char)c)) {
            ++i;
        } else if (s.substr(i, 2) == "//") {
            // Stops at the line end and not behind it, so that the next round sees it and sets
            // lineStart.
            skipTo(s.find('\n', i));
        } else if (s.substr(i, 2) == "/*") {
            size_t end = s.find("*/", i);
            skipTo(end == s.npos ? end : end + 2);
        } else if (c == '#' && lineStart) {
            size_t end = s.find('\n', i);
            while (end != s.npos && s[end - 1] == '\\') end = s.find('\n', end + 1);
            string_view directive = s.substr(i, end - i);
            size_t open = directive.find('"');
            // Only includes in quotes are kept; those in angle brackets have no quote to find.
            if (directive.find("include") < open && open != s.npos)
                file.includes.emplace_back(directive.substr(open + 1, directive.find('"', open + 1) - open - 1), line);
            skipTo(end);
        } else if (s.substr(i, 2) == "R\"") {
            // R"x( ends at )x", so the closing mark is built from what stands before the bracket.
            // Must be tested before words, since R would begin one. A raw string gives no token.
            size_t open = s.find('(', i);
            string close = ")" + string(s.substr(i + 2, open - i - 2)) + "\"";
            size_t end = s.find(close, i);
            skipTo(end == s.npos ? end : end + close.size());
        } else if (c == '"' || c == '\'') {
            // A backslash takes the next character along, so that \" does not end the text.
            // Character literals are passed over without a token.
            size_t end = i + 1;
            while (end < s.size() && s[end] != c && s[end] != '\n') end += s[end] == '\\' ? 2 : 1;
            if (c == '"') tokens.push_back({s.substr(i, end - i), line});
            lineStart = false;
            skipTo(end + 1);
        } else {
            size_t end = i + 1;
            if (isWord(c))
                while (end < s.size() && (isWord(s[end]) || (s[end] == '\'' && isdigit((unsigned char)c)))) ++end;
            else if (s.substr(i, 2) == "::") ++end;
            tokens.push_back({s.substr(i, end - i), line});
            i = end;
            lineStart = false;
        }
    }

    return tokens;
}

// The class that the words before a brace open, if they do: "class Scene : public Screen<Builder, View>".
bool readClass(const vector<Token>& t, size_t from, size_t to, Class& found) {
    int depth = 0;
    bool isClass = false, inBases = false;

    for (size_t i = from; i < to; ++i) {
        string_view w = t[i].text;
        if (w == "<") ++depth;
        else if (w == ">") --depth;
        if (depth != 0 || w == ">") continue;

        // Outside of angle brackets: the words before the name, the name, and the list of bases.
        if ((w == "class" || w == "struct") && (i == from || t[i - 1].text != "enum")) {
            isClass = true;
            inBases = false;
            found = {};
        } else if (!isClass) continue;
        else if (w == "(" && !inBases) isClass = false;
        else if (w == "::" && !inBases) found.isQualified = true;
        else if (w == ":") {
            inBases = true;
            found.bases.emplace_back();
        } else if (w == "," && inBases) found.bases.emplace_back();
        else if (isWord(w[0]) && w != "final") (inBases ? found.bases.back() : found.name) = w;
    }

    return isClass;
}

bool isOneOf(string_view w, std::initializer_list<string_view> all) { return std::find(all.begin(), all.end(), w) != all.end(); }

// The texts in the first argument of T(…) and of the hint text(…).
void readKeys(const vector<Token>& t, File& file) {
    for (size_t i = 1; i + 1 < t.size(); ++i) {
        // After "::", "." or ">" it is a method or a member of something else that happens to have
        // this name.
        if (!isOneOf(t[i].text, {"T", "text"}) || t[i + 1].text != "(" || isOneOf(t[i - 1].text, {"::", ".", ">"})) continue;
        if (t[i].text == "text" && t[i + 2].text[0] != '"') continue;
        int depth = 1;
        // Ends at the bracket that closes the call or at the first comma directly in it. T(isOpen
        // ? "a" : "b") therefore gives both keys.
        for (size_t at = i + 2; at < t.size() && depth > 0 && (depth > 1 || t[at].text != ","); ++at) {
            if (t[at].text == "(") ++depth;
            if (t[at].text == ")") --depth;
            // A text after "=" is compared or assigned, and one after "+" is a later part of a
            // key; neither begins a key.
            if (t[at].text[0] != '"' || isOneOf(t[at - 1].text, {"=", "+"})) continue;
            string name(t[at].text.substr(1));
            // "stage.{}.name" is kept as the beginning "stage.", and so is a text that has a "+"
            // behind it. checkTexts then looks for a key that begins so.
            size_t open = std::min(name.find('{'), name.size());
            file.keys.push_back({name.substr(0, open), open == name.size() && t[at + 1].text != "+", t[at].line});
        }
    }
}

// Builders name their screen as the first argument of a template; other scenes stand in SCENE_CLASS(name) = {"id", …}.
void readScreenIds(const vector<Token>& t, File& file) {
    for (size_t i = 2; i < t.size(); ++i) {
        if (t[i].text[0] != '"') continue;
        // Matches Page<"id"> and Page<"id", …>. In the other form, SCENE_CLASS ( name ) = { "id",
        // the macro stands six tokens before the text.
        bool isOfBuilder = t[i - 1].text == "<" && isupper((unsigned char)t[i - 2].text[0]) && i + 1 < t.size() &&
                           isOneOf(t[i + 1].text, {">", ","});
        if (isOfBuilder || (i >= 6 && t[i - 6].text == "SCENE_CLASS")) file.screenIds.push_back({t[i].text.substr(1), t[i].line});
    }
}

void readAnnouncedClasses(const vector<Token>& t, File& file) {
    for (size_t i = 1; i + 1 < t.size(); ++i)
        if (isOneOf(t[i - 1].text, {"class", "struct"}) && t[i + 1].text == ";") file.announcedClasses.push_back(t[i]);
}

// ---- Statements that are only an operator: "isOpen ? close() : open();" and "low = 0, high = 1;"

struct Brackets {
    vector<size_t> partner;    // where each bracket closes or has opened
    vector<size_t> innermost;  // the bracket that a token stands in, or the number of tokens
};

// A closing bracket is taken off before innermost is noted, and an opening one is put on after it.
// So both brackets of a pair count as standing in what surrounds them. One without a partner keeps
// the number of tokens.
Brackets readBrackets(const vector<Token>& t) {
    Brackets made{vector<size_t>(t.size(), t.size()), {}};
    vector<size_t> open;
    for (size_t i = 0; i < t.size(); ++i) {
        if (isOneOf(t[i].text, {")", "]", "}"}) && !open.empty()) {
            made.partner[i] = open.back();
            made.partner[open.back()] = i;
            open.pop_back();
        }
        made.innermost.push_back(open.empty() ? t.size() : open.back());
        if (isOneOf(t[i].text, {"(", "[", "{"})) open.push_back(i);
    }
    return made;
}

// A statement stands in braces or at the outermost level, after the end of another one, after
// "else" or "do", or after the condition of an if, for or while. The "constexpr" is for "if
// constexpr (…)".
bool beginsStatement(const vector<Token>& t, size_t i, const Brackets& brackets) {
    size_t around = brackets.innermost[i];
    if (around < t.size() && t[around].text != "{") return false;
    if (i == 0 || isOneOf(t[i - 1].text, {";", "{", "}", "else", "do"})) return true;
    size_t open = t[i - 1].text == ")" ? brackets.partner[i - 1] : 0;
    return open > 0 && open < t.size() && isOneOf(t[open - 1].text, {"if", "for", "while", "constexpr"});
}

// The place after template arguments that begin at i; i itself when the < there is a comparison.
size_t afterArguments(const vector<Token>& t, size_t i, const Brackets& brackets) {
    // In "a < b;" the ";" can't stand in template arguments, so the < was a comparison and i comes
    // back. Round and square brackets are jumped over whole, whatever is in them.
    int depth = 0;
    for (size_t at = i; at < t.size(); ++at) {
        string_view w = t[at].text;
        if (w == "<") ++depth;
        else if (w == ">" && --depth == 0) return at + 1;
        else if (isOneOf(w, {"(", "["})) at = brackets.partner[at];
        else if (!isWord(w[0]) && w[0] != '"' && !isOneOf(w, {">", "::", ",", ".", "*", "&", "+", "-"})) return i;
    }
    return i;
}

// A declaration, which may have commas, has a name after its type.
bool isExpression(const vector<Token>& t, size_t i, const Brackets& brackets) {
    if (isOneOf(t[i].text, {"return", "co_return", "co_await", "delete", "throw", "+", "-", "*", "(", "!"})) return true;
    if (isOneOf(t[i].text, {"const", "constexpr", "extern", "static", "template", "if", "for", "while", "switch"})) return false;
    if (!isWord(t[i].text[0])) return false;

    // Walks along one chain such as a.b(c)[d]->e, to see what stands behind it.
    while (i + 2 < t.size() && isWord(t[i].text[0])) {
        i = afterArguments(t, i + 1, brackets);
        while (i < t.size() && isOneOf(t[i].text, {"(", "["})) i = brackets.partner[i] + 1;
        if (i + 2 >= t.size()) return false;
        if (isOneOf(t[i].text, {"::", "."})) ++i;
        else if (t[i].text == "-" && t[i + 1].text == ">") i += 2;
        else break;
    }

    size_t name = i;
    while (name + 1 < t.size() && isOneOf(t[name].text, {"*", "&", "const"})) ++name;
    // Two names in a row are a declaration. With "*", "&" or "const" between them the sign after
    // the second name decides: "Foo* x = y;" declares x, while "a & b ? c() : d();" is an
    // expression.
    bool isDeclaration = isWord(t[name].text[0]) && (name == i || isOneOf(t[name + 1].text, {"=", ",", ";", "(", "{", "["}));
    return !isDeclaration && !isOneOf(t[i].text, {":", "{", "."});
}

void checkStatements(const vector<Token>& t, const File& file) {
    Brackets brackets = readBrackets(t);
    for (size_t first = 0; first < t.size(); ++first) {
        if (!beginsStatement(t, first, brackets) || !isExpression(t, first, brackets)) continue;
        bool hasValue = isOneOf(t[first].text, {"return", "co_return", "throw"});
        bool isChoice = false, isJoined = false;
        size_t i = first;

        // Brackets are jumped over, so only commas and ?: of the statement itself count, and not
        // those in its arguments. A bracket without a partner leads to the end of the tokens, and
        // nothing is reported.
        while (i < t.size() && !isOneOf(t[i].text, {";", ")", "]", "}"})) {
            string_view w = t[i].text;
            // "==" comes as two "=", and "!=", "<=" and ">=" as a sign and "=". Without this test
            // "a == b ? f() : g();" would pass for an assignment, whose ?: is allowed.
            bool isComparison = w == "=" && (t[i + 1].text == "=" || isOneOf(t[i - 1].text, {"=", "!", "<", ">"}));
            hasValue |= w == "=" && !isComparison;
            isChoice |= w == "?" && !hasValue;
            isJoined |= w == ",";
            if (isOneOf(w, {"(", "[", "{"})) i = brackets.partner[i];
            else if (w == "<") i = std::max(i, afterArguments(t, i, brackets) - 1);
            ++i;
        }

        // Ending at a closing bracket means that this was no statement with a ";" of its own, such
        // as the last value in a list.
        if (i >= t.size() || t[i].text != ";") continue;
        if (isJoined) report(file, t[first].line, "%s", "these are several statements: end each with ;");
        else if (isChoice) report(file, t[first].line, "%s", "?: gives a value: as a statement, write if and else");
    }
}

// The name that a declaration gives first; the number of tokens when no name with a value follows.
size_t declaredName(const vector<Token>& t, size_t i, const Brackets& brackets) {
    while (i + 2 < t.size() && isOneOf(t[i].text, {"const", "constexpr", "static", "inline", "mutable"})) ++i;
    if (!isWord(t[i].text[0]) || isdigit((unsigned char)t[i].text[0])) return t.size();
    if (isOneOf(t[i].text, {"using", "return", "co_return", "case", "goto", "enum"})) return t.size();

    while (i + 2 < t.size() && isWord(t[i].text[0])) {
        i = afterArguments(t, i + 1, brackets);
        if (t[i].text != "::") break;
        ++i;
    }
    while (i + 2 < t.size() && isOneOf(t[i].text, {"*", "&", "const"})) ++i;
    // Of "const std::map<string, int> a = f();" this gives the place of a. A call, or a name with
    // only ";" behind it, gives the number of tokens.
    return i + 2 < t.size() && isWord(t[i].text[0]) && isOneOf(t[i + 1].text, {"=", ","}) ? i : t.size();
}

// Numbers, texts and constants are only written down. Whatever else stands in a value makes it a computed one.
bool isComputed(const vector<Token>& t, size_t i) {
    string_view w = t[i].text;
    string_view next = t[i + 1].text;
    if (w == "[") return !isWord(t[i - 1].text.back());  // a lambda, and not a place in a table
    if (!isWord(w[0]) || isdigit((unsigned char)w[0]) || isOneOf(w, {"true", "false", "nullptr", "hex"})) return false;

    // Constants are told by their spelling: a capital first, or k and a capital. With "(" or "<"
    // behind it such a name is a call or builds something, and counts as computed.
    bool isConstant = isupper((unsigned char)w[0]) || (w.size() > 1 && w[0] == 'k' && isupper((unsigned char)w[1]));
    if (isConstant) return isOneOf(next, {"(", "<"});
    // A scope is passed over and the name after "::" judged in its place. What follows a dot is
    // not judged again: in kTable.size() the constant has decided.
    return next != "::" && t[i - 1].text != ".";
}

// "int a = f(), b = g();" hides a step; "int x = 0, y = 0;" may stay.
void checkDeclarations(const vector<Token>& t, const File& file) {
    Brackets brackets = readBrackets(t);
    for (size_t first = 0; first < t.size(); ++first) {
        if (!beginsStatement(t, first, brackets)) continue;
        bool inValue = false, isJoined = false, hasComputed = false;
        size_t around = brackets.innermost[first];

        // When no name was found, declaredName() + 1 lies past the tokens and the loop does not
        // run.
        for (size_t i = declaredName(t, first, brackets) + 1; i < t.size() && t[i].text != ";"; ++i) {
            // Only a comma on the level of the declaration begins the next name; one in f(a, b)
            // stands deeper and stays part of the value.
            if (brackets.innermost[i] == around && t[i].text == ",") {
                isJoined = true;
                inValue = false;
            } else if (t[i].text == "=") {
                inValue = true;
            } else if (inValue) {
                hasComputed |= isComputed(t, i);
                if (t[i].text == "<") i = std::max(i, afterArguments(t, i, brackets) - 1);
            }
        }

        if (isJoined && hasComputed) report(file, t[first].line, "%s", "give each value that is computed a line of its own");
    }
}

void checkTestNames(const vector<Token>& t, const File& file) {
    // The tokens are TEST ( Suite , name, so the name stands four after the macro.
    for (size_t i = 0; i + 4 < t.size(); ++i)
        if (isOneOf(t[i].text, {"TEST", "TEST_F"}) && t[i + 1].text == "(" && isupper((unsigned char)t[i + 4].text[0]))
            report(file, t[i].line, "the name of a test begins lower-case: %s", string(t[i + 4].text).c_str());
}

// Runs the checks that need only this file, and collects the rest for those that main() runs once
// all files are read. The text must be set before, since tokens are views into it.
void read(File& file) {
    auto t = split(file);
    checkStatements(t, file);
    checkDeclarations(t, file);
    checkTestNames(t, file);
    readKeys(t, file);
    readScreenIds(t, file);
    for (auto& token : t)
        if (token.text[0] == '"' && std::ranges::any_of(token.text, [](char c) { return c & 0x80; }))
            file.japanese.push_back(token);
    readAnnouncedClasses(t, file);

    // What a brace opened: a namespace, a class, or something else, such as a function or a list.
    // In Other neither classes nor handlers are collected.
    enum Kind { Space, Body, Other };
    struct Scope {
        Kind kind;
        int inClass;
        bool isAnonymous = false;
    };

    vector<Scope> scopes{{Space, -1}};
    size_t statement = 0;
    int parens = 0;
    for (size_t i = 0; i < t.size(); ++i) {
        string_view w = t[i].text;
        // A copy, as push_back may move the scopes. It also keeps the scope before the brace for
        // the rest of the round.
        Scope scope = scopes.back();
        if (w == "{") {
            Class found;
            if (scope.kind != Other && parens == 0 && readClass(t, statement, i, found)) {
                // The index is taken before the class is added, so it is the place that the class
                // gets.
                scopes.push_back({Body, (int)file.classes.size()});
                file.classes.push_back(found);
                // Only a class directly in a namespace counts. A nested one belongs to its outer
                // class, and Outer::Name has been declared there.
                if (scope.kind == Space && !scope.isAnonymous && !found.isQualified && !found.name.empty())
                    file.exposedClasses.push_back({found.name, t[i].line});
            } else {
                bool space = std::any_of(t.begin() + statement, t.begin() + i, [](auto& x) { return x.text == "namespace"; });
                space |= i == statement + 1 && t[statement].text == "extern";
                // What stands in an anonymous namespace stays anonymous, however deep its own
                // namespaces go.
                scopes.push_back({space ? Space : Other, -1, scope.isAnonymous || (i > 0 && t[i - 1].text == "namespace")});
            }
        } else if (w == "}" && scopes.size() > 1) {
            scopes.pop_back();
        } else if (w == "(") {
            ++parens;
        } else if (w == ")") {
            --parens;
        }

        if (w == "{" || w == "}" || w == ";") statement = i + 1;
        if (scope.kind == Other || parens > 0 || i + 1 >= t.size() || t[i + 1].text != "(") continue;

        if (w == "STATES" && scope.kind == Body) {
            // The first argument is no state: of STATES(Foo, Init, Main) only Init and Main follow
            // a comma. The loop passes both brackets, so parens stays balanced, and the statement
            // starts anew because the macro may have no ";" behind it.
            for (i += 2; i < t.size() && t[i].text != ")"; ++i)
                if (t[i - 1].text == ",") file.classes[scope.inClass].states.push_back(t[i].text);
            statement = i + 1;
        } else if (w.ends_with("_Init") || w.ends_with("_Proc") || w.ends_with("_Term")) {
            if (scope.kind == Body) file.handlers.push_back({t[i], file.classes[scope.inClass].name, scope.inClass});
            else if (i >= 2 && t[i - 1].text == "::") file.handlers.push_back({t[i], t[i - 2].text, -1});
        }
    }
}

void checkIncludes(const File& file, const string& floor) {
    auto rank = std::find(floors.begin(), floors.end(), floor);
    if (rank == floors.end()) {
        report(file, 1, "make/floors names no floor %s, so nobody builds this", floor.c_str());
        return;
    }

    for (auto& [name, line] : file.includes) {
        // "api/Request.h" belongs to the floor "api". A name without "/" comes back whole and is
        // skipped below, as is a folder that is no floor.
        string other = name.substr(0, name.find('/'));
        auto otherRank = std::find(floors.begin(), floors.end(), other);
        if (other == "..") report(file, line, "write \"%s\" as seen from src", name.c_str());
        else if (otherRank == floors.end() || other == name) continue;
        else if (floor == "sandbox" && !kSandboxSees.contains(other))
            report(file, line, "sandbox may not include \"%s\"", name.c_str());
        else if (otherRank > rank)
            report(file, line, "%s may not include \"%s\": it is built before %s", floor.c_str(), name.c_str(), other.c_str());
    }
}

// The file and all that it includes.
vector<const File*> visibleFrom(const File& file) {
    vector<const File*> visible{&file};
    std::set<const File*> seen{&file};
    // Goes by index, because the list grows while it is walked. `seen` lets each file in once, so
    // includes that run in a circle come to an end.
    for (size_t i = 0; i < visible.size(); ++i)
        for (auto& [name, line] : visible[i]->includes)
            if (auto it = files.find(name); it != files.end() && seen.insert(&it->second).second) visible.push_back(&it->second);
    return visible;
}

void checkExposedClasses(const File& file) {
    if (!file.path.ends_with(".cpp")) return;
    for (auto& exposed : file.exposedClasses) {
        auto announces = [&](const File* header) {
            // A "class Name;" in a header that this file sees shows that the class is meant to be
            // known elsewhere. One in the .cpp itself does not count.
            return header != &file && std::ranges::count(header->announcedClasses, exposed.text, &Token::text);
        };
        if (std::ranges::none_of(visibleFrom(file), announces))
            report(file, exposed.line, "put %s into an anonymous namespace", string(exposed.text).c_str());
    }
}

void checkScreenIds() {
    std::map<string_view, const File*> first;
    for (auto& [name, file] : files)
        for (auto& id : file.screenIds)
            if (auto [at, isNew] = first.emplace(id.text, &file); !isNew)
                report(
                    file, id.line, "the screen id %s is there already, in %s", string(id.text).c_str(), at->second->path.c_str());
}

void checkHandlers(const File& file) {
    if (file.handlers.empty()) return;
    auto visible = visibleFrom(file);
    for (auto& handler : file.handlers) {
        vector<const Class*> classes;
        // Adds the classes of that name in visible files, each at most once. The loop over
        // `classes` below adds their bases in turn, so states are inherited over several steps and
        // a circle can't run on.
        auto add = [&](string_view name) {
            for (auto* f : visible)
                for (auto& c : f->classes)
                    if (c.name == name && std::find(classes.begin(), classes.end(), &c) == classes.end()) classes.push_back(&c);
        };
        if (handler.inClass >= 0) classes.push_back(&file.classes[handler.inClass]);
        else add(handler.owner);

        vector<string_view> states;
        for (size_t i = 0; i < classes.size(); ++i) {
            states.insert(states.end(), classes[i]->states.begin(), classes[i]->states.end());
            for (auto base : classes[i]->bases) add(base);
        }
        string_view name = handler.token.text;
        // "_Init", "_Proc" and "_Term" are five characters each, so "Main_Init" leaves "Main".
        // When no states were found for the class or its bases, nothing is reported.
        string_view state = name.substr(0, name.size() - 5);
        if (!states.empty() && std::find(states.begin(), states.end(), state) == states.end())
            report(file, handler.token.line, "%s::%s: the class has no state %s", string(handler.owner).c_str(),
                string(name).c_str(), string(state).c_str());
    }
}

// The keys of a table of texts: the key and its words in other languages, with tabs between them.
void readTable(const fs::path& path, int languages, std::set<string>& keys) {
    std::ifstream table(path);
    int number = 0;
    for (string line; ++number, getline(table, line);) {
        // A row with two languages has exactly two tabs, and two tabs side by side would be an
        // empty cell. The last cell is tested by line.back() below. A key is added only when its
        // row is whole.
        bool isWhole = std::count(line.begin(), line.end(), '\t') == languages && line.find("\t\t") == line.npos;
        string key = line.substr(0, line.find('\t'));
        if (line.empty() || (isWhole && line.back() != '\t' && keys.insert(key).second)) continue;
        if (keys.contains(key)) printf("%s:%d: the key %s is there already\n", path.c_str(), number, key.c_str());
        else printf("%s:%d: a row is a key and its words in %d languages, with tabs between\n", path.c_str(), number, languages);
        ++faults;
    }
}

std::set<string> readTexts() {
    std::set<string> keys;
    if (!fs::exists("sandbox/content/texts")) return keys;
    // The set sorts the paths, since a folder lists its files in no fixed order. So the same one
    // of two equal keys is reported each time.
    for (auto& path : std::set<fs::path>(fs::directory_iterator("sandbox/content/texts"), {}))
        if (path.extension() == ".tsv") readTable(path, 3, keys);
    return keys;
}

void checkTexts(const File& file, const std::set<string>& known) {
    for (auto& key : file.keys) {
        // lower_bound gives the first key that is not less than the name. If some key begins with
        // the name, this one does: for "stage." and the keys "stage.1" and "stage.2" it is
        // "stage.1".
        auto at = known.lower_bound(key.name);
        if (at == known.end() || !(key.isWhole ? *at == key.name : at->starts_with(key.name)))
            report(file, key.line, "no table in sandbox/content/texts has a text for %s", key.name.c_str());
    }
}

// A row has {0} in place of the first number.
void checkTranslations() {
    std::set<string> known;
    readTable("sandbox/server/translations.tsv", 2, known);

    // The server may put a text together from two that have rows. Each place to cut is tried, and
    // one blank at the cut belongs to neither part.
    auto isJoined = [&](const string& text) {
        for (size_t i = 1; i < text.size(); ++i)
            if (known.contains(text.substr(0, i)) && known.contains(text.substr(i + (text[i] == ' ')))) return true;
        return false;
    };

    for (auto& [name, file] : files) {
        if (!name.starts_with("sandbox/server/") || name.starts_with("sandbox/server/host/")) continue;
        for (auto& token : file.japanese) {
            string text(token.text.substr(1));
            string counted = text;
            // "Lv 12 / 30" becomes "Lv {0} / 30". Digits that run to the end give a count far too
            // large, which replace cuts to the length of the text.
            if (size_t from = text.find_first_of("0123456789"); from != text.npos)
                counted.replace(from, text.find_first_not_of("0123456789", from) - from, "{0}");
            if (!known.contains(text) && !known.contains(counted) && !isJoined(text))
                report(file, token.line, "sandbox/server/translations.tsv has no row for %s", text.c_str());
        }
    }
}

// Gives one part more than there are separators, empty ones included: "|a|b|" gives "", "a", "b"
// and "".
vector<string> splitAt(const string& text, const string& separator) {
    vector<string> parts;
    size_t from = 0;
    for (size_t to; (to = text.find(separator, from)) != text.npos; from = to + separator.size())
        parts.push_back(text.substr(from, to - from));
    parts.push_back(text.substr(from));
    return parts;
}

// Whole words in English, which has blanks between them; a word is given in small letters.
bool says(string text, const string& word) {
    for (char& c : text) c = tolower((unsigned char)c);
    // The first letter decides. Japanese has no blanks between words, so there a match anywhere
    // counts, while "deck" is not found in "decks".
    bool isEnglish = isalpha((unsigned char)word[0]);
    for (size_t at = 0; (at = text.find(word, at)) != text.npos; ++at) {
        bool isWhole = (at == 0 || !isWord(text[at - 1])) && !isWord(text[at + word.size()]);
        if (isWhole || !isEnglish) return true;
    }
    return false;
}

// Struck words stand behind the right one, in the column of their language: "Line-up ~~deck, decks~~".
void checkWords() {
    constexpr int kLanguages = 3;
    vector<string> struck[kLanguages];
    std::ifstream glossary("sandbox/content/texts/README.md");
    for (string line; getline(glossary, line);) {
        auto cells = splitAt(line, "|");
        // A row "| a | b | c |" has an empty cell before its first "|", so the languages stand in
        // cells 1 to 3.
        if (cells.size() <= kLanguages) continue;
        for (int language = 0; language < kLanguages; ++language)
            if (auto parts = splitAt(cells[language + 1], "~~"); parts.size() == 3)
                for (auto& word : splitAt(parts[1], ", ")) struck[language].push_back(word);
    }

    // The languages stand in firstCell and in every step-th cell after it. A row that is too short
    // for the last of them is passed over.
    auto check = [&](const fs::path& path, const string& separator, int firstCell, int step) {
        std::ifstream file(path);
        int number = 0;
        for (string line; ++number, getline(file, line);) {
            auto cells = splitAt(line, separator);
            if ((int)cells.size() <= firstCell + (kLanguages - 1) * step) continue;
            for (int language = 0; language < kLanguages; ++language)
                for (auto& word : struck[language]) {
                    if (!says(cells[firstCell + language * step], word)) continue;
                    printf(
                        "%s:%d: sandbox/content/texts/README.md has another word for %s\n", path.c_str(), number, word.c_str());
                    ++faults;
                }
        }
    };

    for (const char* folder : {"sandbox/content/texts", "sandbox/content/skits"}) {
        if (!fs::exists(folder)) continue;
        for (auto& path : std::set<fs::path>(fs::directory_iterator(folder), {})) {
            if (path.extension() == ".tsv") check(path, "\t", 1, 1);
            // Cut at the quotes, a row "a", "b", "c" has its texts in cells 1, 3 and 5, with the
            // commas between them.
            if (path.extension() == ".rows") check(path, "\"", 1, 2);
        }
    }
    check("sandbox/server/pages.tsv", "\t", 1, 1);
    // Here the key is itself the text in the first language, so the cells count from 0.
    check("sandbox/server/translations.tsv", "\t", 0, 1);
}

int main(int argc, char** argv) {
    // The paths in this program are relative to the root of the project, which may be given as the
    // argument.
    if (argc > 1) fs::current_path(argv[1]);
    std::ifstream list("make/floors");
    for (string floor; list >> floor;) floors.push_back(floor);

    for (string top : {"src", "sandbox", "tests"}) {
        if (!fs::exists(top)) continue;
        for (auto& entry : fs::recursive_directory_iterator(top)) {
            auto path = entry.path();
            if (path.extension() != ".h" && path.extension() != ".cpp") continue;
            std::ostringstream text;
            text << std::ifstream(path).rdbuf();
            // The name must be what an include would write, or visibleFrom() won't find the file:
            // "src/api/Request.h" goes in as "api/Request.h", while files of sandbox and tests
            // keep their folder.
            File& file = files[top == "src" ? path.lexically_relative(top).string() : path.string()];
            file.path = path;
            file.text = text.str();
            read(file);
            if (top == "tests") file.screenIds.clear();  // tests name the screens of others
        }
    }

    auto texts = readTexts();
    // A second round, because these checks follow includes into other files, which must all have
    // been read.
    for (auto& [name, file] : files) {
        checkExposedClasses(file);
        if (name.starts_with("tests/")) continue;
        checkIncludes(file, name.substr(0, name.find('/')));
        checkTexts(file, texts);
        checkHandlers(file);
    }

    checkScreenIds();
    checkTranslations();
    checkWords();
    // Ends with 1 if there was a fault, and with 0 if there was none.
    return faults > 0;
}
