/*
 * Checks the XML reader on a feed, on encodings and on texts it has to refuse. Reading gives the
 * root element, from which the tests go down by child, children and attribute. Refusals come as a
 * FormatError, told apart by a part of its message.
 */
#include "runtime/data/Xml.h"

#include <gtest/gtest.h>

TEST(Xml, aFeedIsReadInItsOrder)
{
    const auto feed = readXml(R"(<?xml version="1.0" encoding="UTF-8"?>
        <rss version="2.0" xmlns:media="http://search.example/mrss/"><channel>
            <title>Kick &amp; R&#252;sh</title> <!-- a comment -->
            <item><description><![CDATA[<b>1:0</b> in the end]]></description>
                <media:thumbnail url="http://a/b.png?x=1&amp;y=2"/></item>
            <item><content>Two <i class="a&quot;">goals</i>, <br/>one card &lt; 3</content></item>
        </channel></rss>)");
    const auto channel = feed->child("channel");
    EXPECT_EQ(feed->attribute("version"), "2.0");
    // A missing attribute is null, not just empty. child looks at direct children, so the items
    // inside the channel aren't found from the root.
    EXPECT_TRUE(feed->attribute("missing").isNull() && !feed->child("item"));
    EXPECT_EQ(channel->child("title")->text(), "Kick & Rüsh");
    QStringList names;
    for (const auto& child : channel->children())
        names << child->name();
    EXPECT_EQ(names, QStringList({ "title", "item", "item" }));

    const auto item = channel->children()[1];
    // There are no child elements here, so the CDATA text comes back bare, without its angle
    // brackets being escaped.
    EXPECT_EQ(item->child("description")->toString(), "<b>1:0</b> in the end");
    // The element is found by its local name, without the media prefix; the prefix shows in
    // hasNamespace.
    EXPECT_EQ(item->child("thumbnail")->attribute("url"), "http://a/b.png?x=1&y=2");
    EXPECT_TRUE(item->child("thumbnail")->hasNamespace() && !item->hasNamespace());
    EXPECT_EQ(item->child("thumbnail")->text(), "");

    const auto content = channel->children()[2]->child("content");
    // text joins the element's own characters with entities resolved, so "goals" inside the i
    // element is left out. toString gives the whole content back as markup and therefore escapes
    // the < again.
    EXPECT_EQ(content->text(), "Two , one card < 3");
    EXPECT_EQ(content->toString(), "Two <i class=\"a&quot;\">goals</i>, <br/>one card &lt; 3");
}

TEST(Xml, theDocumentNamesItsEncoding)
{
    // The single byte FC is ü in ISO-8859-1 but no valid UTF-8, so this passes just when the
    // declared encoding is obeyed.
    EXPECT_EQ(readXml(QByteArray("<?xml version='1.0' encoding='ISO-8859-1'?><a>\xFC</a>"))->text(), "ü");
    EXPECT_EQ(readXml(QString("<a>ü</a>"))->text(), "ü");
}

TEST(Xml, badAndHostileTextsAreErrors)
{
    const std::pair<QString, QString> cases[] = {
        { "", "line 1" },
        { "<a>\n <b></a>", "line 2" },
        { "<a/><b/>", "line 1" },
        { "just text", "line 1" },
        { "<!DOCTYPE a [<!ENTITY x \"xx\">]><a>&x;</a>", "document types" },
        { "<!DOCTYPE a SYSTEM \"file:///etc/passwd\"><a/>", "document types" },
        { QString("<a>").repeated(100'000), "nested too deeply" },
        { "<a>" + QString(33 << 20, 'x') + "</a>", "too large" },
    };
    for (const auto& [xml, message] : cases)
        try {
            readXml(xml);
            // The text is cut for the message because the last case is 33 MiB long.
            ADD_FAILURE() << xml.left(50).toStdString() << " was read";
        } catch (const FormatError& error) {
            EXPECT_TRUE(error.message().contains(message)) << error.what();
        }
}
