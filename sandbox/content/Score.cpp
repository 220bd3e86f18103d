/*
 * Turns the text of a score into phrases of bars, and into the parts that play them. The file is
 * gone through twice: first for its phrases, then for its head, whose play lines point to phrases
 * already stored. An unknown chord, a missing phrase or a bar of the wrong length throws, so no
 * Score comes into being that is out of step.
 */
#include "sandbox/content/Score.h"

#include "engine/Files.h"

#include <sstream>
#include <stdexcept>

namespace content {
namespace {

constexpr struct {
    std::string_view name;
    std::initializer_list<int> notes;  // half tones above the root
} kChords[] = {
    {"", {0, 4, 7}},
    {"m", {0, 3, 7}},
    {"7", {0, 4, 7, 10}},
    {"m7", {0, 3, 7, 10}},
    {"maj7", {4, 7, 11}},  // the root, which only the bass plays, would rub against the seventh
    {"m6", {0, 3, 7, 9}},
    {"sus", {0, 5, 7}},
};

// Leaves out empty pieces, so several spaces in a row count as one, and empty lines of a file
// vanish.
std::vector<std::string> split(const std::string& text, char separator) {
    std::vector<std::string> pieces;
    std::istringstream stream(text);
    for (std::string piece; std::getline(stream, piece, separator);)
        if (!piece.empty()) pieces.push_back(piece);
    return pieces;
}

// "F#" as half tones above any A. The octave that is added here doesn't matter: a pitch has to have one.
int keyOf(const std::string& name) { return (int(Pitch(std::string_view(name + "3")).halfTones) + 12) % 12; }

// "F#m7/C#" has two letters for its root, F#, which is 9 above A. The rest, "m7", must equal a
// name in kChords, and the bass is C#, 4 above A. Without a slash, the bass plays the root.
Score::Chord readChord(const std::string& name) {
    size_t slash = name.find('/');
    std::string chord = name.substr(0, slash);
    size_t letters = chord.size() > 1 && (chord[1] == '#' || chord[1] == 'b') ? 2 : 1;
    int root = keyOf(chord.substr(0, letters));
    int bass = slash == name.npos ? root : keyOf(name.substr(slash + 1));

    for (auto& [quality, notes] : kChords)
        if (chord.substr(letters) == quality) return {root, bass, notes};
    throw std::runtime_error("unknown chord: " + name);
}

// "G4/3" lasts three eighths, "B4" one, and "-/2" is a rest of two.
Score::Note readNote(const std::string& text) {
    size_t slash = text.find('/');
    std::string name = text.substr(0, slash);
    int eighths = slash == text.npos ? 1 : std::stoi(text.substr(slash + 1));
    return {name == "-" ? std::nullopt : std::optional(Pitch(name.c_str())), eighths};
}

Score::Bar readBar(const std::string& line) {
    size_t middle = line.find('|');
    if (middle == line.npos) throw std::runtime_error("no bar: " + line);

    Score::Bar bar;
    // The chords end at the first space, so "C+Em" must be written without any.
    std::string chords = line.substr(0, line.find(' '));
    for (auto& chord : split(chords, '+')) bar.chords.push_back(readChord(chord));

    // The lengths have to fill the bar exactly: "G4/3 C5 B4/2 E5/2" is 3 + 1 + 2 + 2 = 8. Only an
    // empty tune is let through, as a rest for the whole bar.
    int eighths = 0;
    for (auto& note : split(line.substr(middle + 1), ' ')) {
        bar.tune.push_back(readNote(note));
        eighths += bar.tune.back().eighths;
    }
    if (bar.tune.empty()) bar.tune.push_back({std::nullopt, Score::kEighths});
    else if (eighths != Score::kEighths) throw std::runtime_error(std::to_string(eighths) + " eighths in the bar: " + line);
    return bar;
}

std::vector<std::string> linesOf(const std::string& name) {
    auto text = files::read("sandbox/content/scores/" + name + ".score");
    if (!text) throw std::runtime_error("no score: " + name);
    return split(*text, '\n');
}

}  // namespace

// Takes only the phrases of a file, not its tempo or other settings. Borrowed phrases go into the
// same map, so a name may not occur twice across the files, either.
void Score::readPhrases(const std::string& name) {
    std::vector<Bar>* phrase = nullptr;
    for (auto& line : linesOf(name)) {
        std::vector<std::string> words = split(line, ' ');
        if (words.empty() || line[0] == '#') continue;
        if (words[0] == "phrase") {
            auto [place, isNew] = phrases.try_emplace(words.at(1));
            if (!isNew) throw std::runtime_error("two phrases are called " + words[1]);
            phrase = &place->second;
        } else if (phrase) {  // the lines before the first phrase are the head of the file
            phrase->push_back(readBar(line));
        }
    }
}

Score::Score(const std::string& name) {
    readPhrases(name);  // first, since the lines that play a phrase stand above it
    for (auto& line : linesOf(name)) {
        std::vector<std::string> words = split(line, ' ');
        if (words.size() < 2) continue;
        if (words[0] == "phrase") break;
        // 116 beats a minute make a beat of about .517 seconds.
        if (words[0] == "tempo") beat = 60 / std::stod(words[1]);
        if (words[0] == "lead") lead = words[1];
        if (words[0] == "shift") shift = std::stoi(words[1]);
        // Has to stand above the play lines that use these phrases, as each name is looked up at
        // once.
        if (words[0] == "with") readPhrases(words[1]);
        if (words[0] != "play") continue;

        std::string phrase = words[1].substr(0, words[1].find(':'));
        if (!phrases.contains(phrase)) throw std::runtime_error(name + " has no phrase " + phrase);
        // The pointer stays valid while more phrases are added, since a std::map doesn't move its
        // elements.
        parts.push_back({&phrases[phrase], {words.begin() + 2, words.end()}});
    }
}

}  // namespace content
