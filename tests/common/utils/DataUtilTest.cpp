/*
 * An entry found as a plain file is handed out once from there, the file is deleted, and later
 * reads still find the value until it is removed.
 */
#include "common/utils/DataUtil.h"
#include "runtime/files/Files.h"
#include "runtime/files/Folders.h"

#include <gtest/gtest.h>

TEST(DataUtil, whatEarlierVersionsLeftForAllToReadIsKeptAsASecret)
{
    const QString file = pathInside(Folder::User, "Velmora/oldEntry");
    writeFile(file, "who plays");
    EXPECT_EQ(DataUtil::getItem("oldEntry"), "who plays");
    EXPECT_FALSE(fileExists(file));
    EXPECT_EQ(DataUtil::getItem("oldEntry"), "who plays");
    DataUtil::removeItem("oldEntry");
    EXPECT_TRUE(DataUtil::getItem("oldEntry").isNull());
}
