/*
 * Checks message catalogues and the loading of text domains without files or network. One helper
 * packs pairs of texts into the bytes of a catalogue, and a source in memory hands them out at
 * once or when told to. The texts under test turn its answers into a complete or an error event in
 * a later turn. Where no translation is at hand, a lookup gives the source text back.
 */
#include "runtime/locale/Texts.h"
#include "runtime/time/Clock.h"

#include <gtest/gtest.h>

#include <QtEndian>

namespace {

using Pairs = std::vector<std::pair<QByteArray, QByteArray>>;

/// Packs texts as the usual tools do.
QByteArray pack(const Pairs& texts, bool bigEndian = false)
{
    QByteArray tables[2], strings;
    const auto number = [&](uint32_t value) {
        QByteArray bytes(4, '\0');
        bigEndian ? qToBigEndian(value, bytes.data()) : qToLittleEndian(value, bytes.data());
        return bytes;
    };
    const auto count = uint32_t(texts.size());
    // The header has seven numbers, 28 bytes. Two tables follow, for sources and translations,
    // with 8 bytes per text for its length and offset. For the four pairs of german the strings
    // begin at 28 + 16 * 4 = 92.
    const uint32_t start = 28 + 16 * count;
    for (const auto& [source, translation] : texts)
        for (const int i : { 0, 1 }) {
            const QByteArray& text = i == 0 ? source : translation;
            tables[i] += number(uint32_t(text.size())) + number(start + uint32_t(strings.size()));
            strings += text + '\0';
        }
    return number(0x950412DE) + number(0) + number(count) + number(28) + number(28 + 8 * count) + number(0)
        + number(start) + tables[0] + tables[1] + strings;
}

// A plural entry has both forms with a zero byte between them, so its length must be given, or the
// text would end after the first form. The ä takes two bytes, which makes 11.
const Pairs german { { "", "Content-Type: text/plain; charset=UTF-8\n" }, { "Team", "Mannschaft" },
    { "%1$s training", "Übung %1$s" }, { QByteArray("ball\0balls", 10), QByteArray("Ball\0Bälle", 11) } };

/// Answers from memory, at once or when told to.
class Memory : public CatalogueSource {
public:
    // Shared by a source and its clones, so a test sees what they were asked and can answer them
    // later.
    struct Shelf : Object {
        std::map<QString, QByteArray> files;
        QStringList asked;
        std::vector<Ref<Memory>> waiting;
        bool waits = false;
    };
    explicit Memory(const Ref<Shelf>& shelf)
        : m_shelf(shelf)
    {
    }
    void load(const QString& path, const QString& domain, const QString& locale) override
    {
        m_shelf->asked << path;
        m_domain = domain;
        m_locale = locale;
        // Taken at the time of the load, so a later change of files does not reach a waiting
        // answer. A path without a file gives a null array, which answer() turns into an error.
        m_bytes = m_shelf->files[path];
        if (m_shelf->waits)
            m_shelf->waiting.push_back(Ref<Memory>(this));
        else
            answer();
    }
    void answer()
    {
        if (m_bytes.isNull())
            dispatch(*make<ErrorEvent>(ErrorEvent::IO_ERROR, "No input mo file"));
        else
            dispatch(LoadEvent::COMPLETE);
    }
    Ref<Catalogue> catalog() const override { return make<Catalogue>(m_bytes, m_locale); }
    QString domainName() const override { return m_domain; }
    QString locale() const override { return m_locale; }
    QString baseURL() const override { return {}; }
    Ref<CatalogueSource> clone() const override { return make<Memory>(m_shelf); }
    void reset() override { m_bytes.clear(); }

private:
    Ref<Shelf> m_shelf;
    QByteArray m_bytes;
    QString m_domain, m_locale;
};

class TextsTest : public testing::Test {
protected:
    TextsTest()
    {
        texts->on(LoadEvent::COMPLETE, [this] { ends << "complete"; });
        texts->on(ErrorEvent::IO_ERROR, [this](ErrorEvent& error) { ends << error.text; });
        texts->setLocale("de_DE");
        texts->setDomain("frontend");
    }
    QStringList bind(bool again = false)
    {
        texts->bindDomain("frontend", "./", source, again);
        // The outcome must come in a later turn even if the source answers at once, so nothing may
        // have ended when this returns.
        EXPECT_TRUE(ends.isEmpty());
        Clock::get().advance(1);
        return std::exchange(ends, {});
    }

    Ref<Memory::Shelf> shelf = make<Memory::Shelf>();
    Ref<Memory> source = make<Memory>(shelf);
    Ref<Texts> texts = make<Texts>();
    QStringList ends;
};

} // namespace

TEST(Catalogue, readsBothByteOrders)
{
    for (const bool bigEndian : { false, true }) {
        const auto catalogue = make<Catalogue>(pack(german, bigEndian), "de_DE");
        EXPECT_EQ(catalogue->find("%1$s training"), "Übung %1$s");
        EXPECT_EQ(catalogue->find("ball"), "Ball");
        EXPECT_TRUE(catalogue->find("").isNull());
        // The entry with the Content-Type is no text to translate and is not counted.
        EXPECT_EQ(catalogue->size(), 3);
    }
}

TEST(Catalogue, anyDamageIsAnError)
{
    const QByteArray whole = pack(german);
    for (qsizetype size = 0; size < whole.size() - 1; ++size) // the last byte ends a text
        EXPECT_THROW(make<Catalogue>(whole.left(size), "de"), FormatError) << size;

    // Many entries that share one long text would fill the memory.
    QByteArray bomb = pack(Pairs(1000, { "a", "b" }));
    // Gives all 1000 sources the length 10014 and the offset 0. Each fits into the 20028 bytes by
    // itself, but copies of them would take 10 million.
    for (int entry = 0; entry < 1000; ++entry) {
        qToLittleEndian<uint32_t>(uint32_t(bomb.size() / 2), bomb.data() + 28 + 8 * entry);
        qToLittleEndian<uint32_t>(0, bomb.data() + 28 + 8 * entry + 4);
    }
    EXPECT_THROW(make<Catalogue>(bomb, "de"), FormatError);
}

TEST_F(TextsTest, aDomainIsLoadedOnceForEachLocale)
{
    shelf->files["./de/frontend.mo"] = pack(german);
    EXPECT_EQ(texts->find("Team"), "Team");
    EXPECT_EQ(bind(), QStringList("complete"));
    EXPECT_EQ(texts->find("Team"), "Mannschaft");
    EXPECT_EQ(texts->find("unknown"), "unknown");
    EXPECT_EQ(bind(), QStringList("complete"));
    EXPECT_EQ(shelf->asked, QStringList("./de/frontend.mo"));
    texts->setLocale(Texts::localeOf("fr"));
    EXPECT_EQ(bind(), QStringList("No input mo file"));
    EXPECT_EQ(shelf->asked.last(), "./fr/frontend.mo");
    EXPECT_EQ(texts->find("Team"), "Team");
}

TEST_F(TextsTest, aFailedReloadKeepsTheOldTexts)
{
    shelf->files["./de/frontend.mo"] = pack(german);
    bind();
    // These bytes do arrive, so the source reports success and the error comes from reading them.
    shelf->files["./de/frontend.mo"] = "<html>";
    EXPECT_TRUE(bind(true).first().contains("no message catalogue"));
    shelf->files.clear();
    EXPECT_EQ(bind(true), QStringList("No input mo file"));
    EXPECT_EQ(texts->find("Team"), "Mannschaft");
    shelf->files["./de/frontend.mo"] = pack({ { "Team", "Elf" } });
    EXPECT_EQ(bind(true), QStringList("complete"));
    EXPECT_EQ(texts->find("Team"), "Elf");
}

TEST_F(TextsTest, ofTwoLoadsAtOnceTheLaterOneHolds)
{
    shelf->waits = true;
    shelf->files["./de/frontend.mo"] = pack({ { "Team", "old" } });
    bind(true);
    shelf->files["./de/frontend.mo"] = pack({ { "Team", "new" } });
    bind(true);
    // The later load is answered first. The old answer then comes last and must neither replace
    // the new texts nor be told as a second event.
    for (const int i : { 1, 0 })
        shelf->waiting[i]->answer();
    Clock::get().advance(1);
    EXPECT_EQ(ends, QStringList("complete"));
    EXPECT_EQ(texts->find("Team"), "new");
    // The shelf holds the waiting sources and they hold the shelf, a circle that would keep both
    // alive.
    shelf->waiting.clear();
}

TEST(Texts, languageCodesBecomeLocales)
{
    // A bare language gets a country, a full locale stays as it is, and an unknown code falls back
    // to en_US.
    for (const auto& [code, locale] : { std::pair { "de", "de_DE" }, { "en", "en_US" }, { "es", "es_ES" },
             { "fr", "fr_FR" }, { "de_AT", "de_AT" }, { "", "en_US" }, { "??", "en_US" } })
        EXPECT_EQ(Texts::localeOf(code), locale) << code;
    EXPECT_EQ(_("Not translated"), "Not translated");
}
