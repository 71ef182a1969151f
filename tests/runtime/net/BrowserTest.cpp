/*
 * Checks that a web address is noted as opened, while empty, hostless and non-web ones throw and
 * leave the last noted address as it was.
 */
#include "runtime/net/Browser.h"
#include "runtime/core/Error.h"

#include <gtest/gtest.h>

TEST(Browser, opensTheWebAndNothingElse)
{
    const QString page = "https://example.org/help?a=1";
    openInBrowser(page);
    EXPECT_EQ(openedInBrowser().last(), page);
    for (const char* address :
        { "", "file:///etc/passwd", "javascript:alert(1)", "mailto:a@b", "/bin/sh", "https://" })
        EXPECT_THROW(openInBrowser(address), ArgumentError) << address;
    EXPECT_EQ(openedInBrowser().last(), page);
}
