/*
 * Pins the address encoders and decoders by literal input and output: which characters pass
 * unchanged, what is left alone as no escape, and how a query turns into values by name.
 */
#include "runtime/data/Uri.h"

#include <gtest/gtest.h>

TEST(Uri, eachEncoderKeepsItsOwnCharacters)
{
    const QString text = "aZ9;,/?:@&=+$-_.!~*'()# %\"<[|ü€";
    EXPECT_EQ(encodeUri(text), "aZ9;,/?:@&=+$-_.!~*'()#%20%25%22%3C%5B%7C%C3%BC%E2%82%AC");
    EXPECT_EQ(encodeUriComponent(text),
        "aZ9%3B%2C%2F%3F%3A%40%26%3D%2B%24-_.!~*'()%23%20%25%22%3C%5B%7C%C3%BC%E2%82%AC");
    EXPECT_EQ(decodeUri(encodeUriComponent(text)), text);
    // A space becomes a plus here, so a real plus has to become %2B. The tilde is escaped as well,
    // which encodeUriComponent leaves alone.
    EXPECT_EQ(encodeForm({ { "a b", "1+1=2 ~*" }, { "ü", "" } }), "a+b=1%2B1%3D2+%7E*&%C3%BC=");
}

TEST(Uri, decodersAcceptWhatIsNoEscape)
{
    // A percent sign without two hex digits after it stays as written, while the %C3%BC between
    // such places is still read as UTF-8.
    EXPECT_EQ(decodeUri("100%, %zz %C3%BC %2"), "100%, %zz ü %2");
    EXPECT_EQ(unescape("%7B%22a%22%3A%u20AC%FC%7D 5% %u12"), "{\"a\":€ü} 5% %u12");
    EXPECT_EQ(escape("{\"a/b\":€ü}%"), "%7B%22a/b%22%3A%u20AC%FC%7D%25");
}

TEST(Uri, aQueryGivesItsValuesByName)
{
    // to[0] comes twice, once with plain brackets: the later 12 replaces 11, but the name keeps
    // its first place among the keys.
    const auto values = readQuery("?to[0]=11&to%5B1%5D=22&empty=&flag&name=A%26B+C=D&to[0]=12");
    EXPECT_EQ(values->get("to[0]"), Value("12"));
    EXPECT_EQ(values->get("to[1]"), Value("22"));
    EXPECT_EQ(values->get("name"), Value("A&B C=D"));
    EXPECT_EQ(values->keys(), QStringList({ "to[0]", "to[1]", "empty", "flag", "name" }));
    EXPECT_EQ(readQuery("")->size(), 0);
}
