/*
 * Writes logic tables to their file format and reads them back, and checks that damaged files are
 * refused as a whole.
 */
#include "matchcore/LogicTableFile.h"

#include "sandbox/matches/Match.h"

#include <gtest/gtest.h>

TEST(LogicTableFile, readsBackWhatWasWrittenButNoPartOfIt) {
    auto rows = sandbox::matches::logicTables().playsets;
    auto scenes = sandbox::matches::logicTables().sceneInfos;
    std::string playsetFile = LogicTableFile<PlaysetData>::toFile(rows);
    std::string sceneFile = LogicTableFile<SceneInfoData>::toFile(scenes);
    auto playsets = LogicTableFile<PlaysetData>::fromFile(playsetFile);
    ASSERT_TRUE(playsets);
    ASSERT_EQ(playsets->records.size(), rows.size());
    // Record 700 lies deep in the file, so a field of the wrong size in any earlier record would
    // shift it and show here.
    EXPECT_EQ(playsets->records[700].actor1, rows[700].actor1);
    EXPECT_EQ(playsets->records[700].sceneData[3].file, rows[700].sceneData[3].file);
    EXPECT_EQ(LogicTableFile<SceneInfoData>::fromFile(sceneFile)->records.back().stem, scenes.back().stem);

    // Three missing bytes at the end must void the whole file, not just its last record.
    EXPECT_FALSE(LogicTableFile<PlaysetData>::fromFile(playsetFile.substr(0, playsetFile.size() - 3)));
    sceneFile[3] = '\x7f';  // a text longer than the file
    EXPECT_FALSE(LogicTableFile<SceneInfoData>::fromFile(sceneFile));
}
