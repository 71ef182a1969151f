/*
 * Compares digests and encodings with known results and checks the form of random identifiers.
 */
#include "runtime/data/Digest.h"

#include <gtest/gtest.h>

TEST(Digest, knownTextsGiveTheirKnownDigests)
{
    const QByteArray text = "The quick brown fox jumps over the lazy dog";
    EXPECT_EQ(md5(text), "9e107d9d372bb6826bd81d3542a419d6");
    EXPECT_EQ(sha1(text), "2fd4e1c67a2d28fced849ee1bb76e7391b93eb12");
    EXPECT_EQ(hmacSha256(text, "key"), "f7bc83f430538424b13298e6aa6fb143ef4d59a14946175997479dbc2d1a3cd8");
    // 100 bytes make 34 groups of three, the last one padded, with four characters each.
    EXPECT_EQ(base64(QByteArray(100, '\xFF')).size(), 136);
    EXPECT_EQ(base64("a?>"), "YT8+");
}

TEST(Digest, uuidsAreRandom)
{
    EXPECT_EQ(randomUuid().size(), 36);
    // This digit is the version.
    EXPECT_EQ(randomUuid()[14], '4');
    EXPECT_NE(randomUuid(), randomUuid());
}
