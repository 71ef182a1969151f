/*
 * Checks how data is translated at the border to the server: parameter objects into query and form
 * texts, JSON answers into status, data and error, and a device's description into platform,
 * version and model. Nothing is sent; each test compares the results with fixed texts, so a change
 * in the wire format shows up here.
 */
#include "common/communicator2/HeaderInfoUtil.h"
#include "common/communicator2/RequestFormatter.h"
#include "common/communicator2/Requests.h"
#include "common/communicator2/ResponseMapper.h"
#include "runtime/data/Json.h"

#include <gtest/gtest.h>

namespace {

// Pairs empty values with and without optional. A null note and a NAN price are left out, while
// the null playerId is written as null and the NAN fee as NaN. The remark is optional but empty,
// not null, and so stays as an empty parameter.
struct Sale : Object {
    bool isCheap = true;
    QString playerId;
    QString note;
    QString remark = "";
    double price = NAN;
    double fee = NAN;
    Ref<List<int>> rivals = make<List<int>>(List<int> { 1, 2 });
    QString teamName = "Rot & Weiß";

    static void describe(Description& d)
    {
        d.field("isCheap", &Sale::isCheap);
        d.field("playerId", &Sale::playerId);
        d.field("note", &Sale::note).optional();
        d.field("remark", &Sale::remark).optional();
        d.field("price", &Sale::price).optional();
        d.field("fee", &Sale::fee);
        d.field("rivals", &Sale::rivals);
        d.field("teamName", &Sale::teamName).converted();
    }
};

} // namespace

TEST(RequestFormatter, writesTypedAndPlainParametersInTheirOwnWays)
{
    // A typed object, an empty value that adds nothing, and a plain dictionary whose key is turned
    // into is_cheap as well.
    const std::vector<Value> sets { make<Sale>(), Value(), make<Dict>(Dict { { "isCheap", true } }) };
    // The query keeps both values of is_cheap: the typed one is written as 1, the plain one as
    // true.
    EXPECT_EQ(RequestFormatter::query(sets),
        "is_cheap=1&player_id=null&remark=&fee=NaN&rivals=1%2C2&team_name=Rot%20%26%20Wei%C3%9F&is_cheap="
        "true");
    const auto form = RequestFormatter::form(sets);
    EXPECT_EQ(form["is_cheap"], "true") << "the later set counts";
    EXPECT_EQ(form["rivals"], "1,2");
    // A converted field keeps its ampersand in the form, whereas the query has to escape it as %26
    // because it separates parameters there.
    EXPECT_EQ(form["team_name"], "Rot%20&%20Wei%C3%9F");
}

TEST(ResponseMapper, readsEnvelopesAndPlainFiles)
{
    // Any status but 1 or true fails here, even 2 or none at all. An empty error text gives no
    // error, but an empty list gives one with code 0. The code 12x is read as 12, and of several
    // messages the first is taken. An answer that is no envelope is data as a whole.
    for (const auto& [json, read] : {
             std::pair { R"({"status": 1, "time": 5, "data": 7, "error": ""})", "ok 7" },
             { R"({"status": "true", "data": 7, "error": []})", "ok 7, 0 " }, // the status alone counts
             { R"({"status": 0, "error": {"a": {"messages": ["One", "Two"]}}, "error_code": "12x"})",
                 "failed null, 12 One" },
             { R"({"status": 2, "error": [{"message": "Only"}]})", "failed null, 0 Only" },
             { R"({"time": 5, "error": "text"})", "failed null, 0 " },
             { R"([1, 2])", "ok 1,2" },
         }) {
        const auto response = make<ResponseVo>(make<RequestVo>("test"), Ref<UrlLoader>());
        ResponseMapper().mapData(response, readJson(json));
        QString found = (response->status ? "ok " : "failed ") + response->data.toString();
        // An error without a message leaves a blank at the end, which the expected texts contain.
        if (response->error)
            found += QString(", %1 %2").arg(response->error->code).arg(response->error->message);
        EXPECT_EQ(found, read) << json;
    }
}

TEST(HeaderInfoUtil, findsVersionAndModelInWhatADeviceSays)
{
    // The minor version is the whole number with its points, not only the part after the first
    // one.
    const auto summary = [](const IInfo& info) {
        return QStringList { info.platform(), info.major(), info.minor(), info.device() }.join(' ');
    };
    EXPECT_EQ(summary(IosInfos("iphone os 10.3.1 iphone7,2")), "iOS 10 10.3.1 iphone7,2");
    EXPECT_EQ(summary(IosInfos("iphone os 9.3.5.1 ipad2,1")), "iOS 9 9.3.5 ipad2,1");
    // Without a version the major one is 0 and not empty.
    EXPECT_EQ(IosInfos("iphone").major(), "0");
    EXPECT_EQ(summary(AndroidInfos("4.4.2", "Tablet")), "Android 4 4.4.2 Tablet");
    EXPECT_EQ(summary(AndroidInfos("5", "Phone")), "Android 5 5 Phone");
    EXPECT_EQ(AndroidInfos("", "").major(), "0");
}
