// The form of the files: a row after the other, each number in four bytes, each text after its length.
#include "matchcore/LogicTableFile.h"

#include <cmath>
#include <cstring>

namespace {

// Each of these hands the fields of a row to a File, in the order in which they are stored. The File writes them, or fills them
// from what was written.
void passFields(auto& file, Vec3& at) { file(at.x, at.y, at.z); }

void passFields(auto& file, KickTypeData& row) {
    file(row.function, row.bound_rate, row.curve_prob, row.acc_x, row.acc_y, row.acc_z, row.speed_min, row.speed_mid,
        row.speed_max, row.speed_limit_min, row.distance_min, row.distance_mid, row.distance_max);
}

void passFields(auto& file, PlaysetSceneData& row) {
    file(row.file, row.flip, row.resultStatus, row.ball, row.actor1HP, row.actor2HP);
}
void passFields(auto& file, PlaysetData& row) {
    file(row.resultJudge, row.actor1, row.play1, row.actor2, row.play2, row.sceneData);
}
void passFields(auto& file, PlaysetActorData& row) { file(row.beginPose, row.endPose); }
void passFields(auto& file, SceneInfoData& row) { file(row.stem, row.actorData1, row.actorData2); }

void passFields(auto& file, PlaysetActorMotInfo& row) {
    file(row.startFrame, row.endFrame, row.startPos, row.endPos, row.startAngleY, row.endAngleY);
}
void passFields(auto& file, PlaysetSceneMotInfo& row) { file(row.ballMotInfo, row.actorMotInfo1, row.actorMotInfo2); }

// Writes what it is given, or fills it from what was written.
class File {
public:
    File() = default;
    explicit File(std::string_view bytes) : mReads(true), mRest(bytes) {}
    bool good() const { return mGood; }
    bool atEnd() const { return mRest.empty(); }
    std::string take() { return std::move(mWritten); }

    void operator()(auto&... values) { (pass(values), ...); }

private:
    template <class T>
    void pass(T& value) {
        if constexpr (std::is_same_v<T, float>) {
            raw(&value, sizeof value);
            mGood &= std::isfinite(value);
        } else if constexpr (std::is_scalar_v<T>) {
            value = T(number(int(value)));
        } else {
            passFields(*this, value);
        }
    }
    template <class T, size_t N>
    void pass(std::array<T, N>& list) {
        for (T& one : list) pass(one);
    }
    void pass(String& text) {
        int size = number(text.size());
        if (mReads) text = nextBytes(size_t(size));
        else mWritten += text.view();
    }
    // Writes the number, or gives the next one of the file instead.
    int number(int value) {
        raw(&value, sizeof value);
        return value;
    }
    void raw(void* at, size_t size) {
        if (!mReads) {
            mWritten.append(static_cast<const char*>(at), size);
            return;
        }
        std::string_view bytes = nextBytes(size);
        if (mGood) std::memcpy(at, bytes.data(), size);
    }
    std::string_view nextBytes(size_t size) {
        mGood &= size <= mRest.size();
        std::string_view taken = mRest.substr(0, mGood ? size : 0);
        mRest.remove_prefix(taken.size());
        return taken;
    }

    bool mReads = false, mGood = true;
    std::string_view mRest;
    std::string mWritten;
};

}  // namespace

template <class Row>
std::string LogicTableFile<Row>::toFile(const std::vector<Row>& records) {
    File file;
    for (Row row : records) passFields(file, row);  // a copy, since passFields() could also fill the row
    return file.take();
}

template <class Row>
Ref<LogicTableFile<Row>> LogicTableFile<Row>::fromFile(std::string_view bytes) {
    auto table = New<LogicTableFile>();
    File file(bytes);
    while (file.good() && !file.atEnd()) {
        Row& row = table->records.emplace_back();
        passFields(file, row);
    }
    return file.good() ? table : nullptr;
}

template class LogicTableFile<KickTypeData>;
template class LogicTableFile<PlaysetData>;
template class LogicTableFile<SceneInfoData>;
template class LogicTableFile<PlaysetSceneMotInfo>;
