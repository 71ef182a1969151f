#include "../Clubs.h"
#include "../Text.h"
#include "features.h"

#include <iomanip>
#include <locale>
#include <sstream>

using namespace localbackend;

namespace {

constexpr auto WORLD = "welt", VILLAGE = "dorf";

struct Story {
    const char* channel; ///< a favourite club's id, or one of those above; empty for a story of each club
    const char* photo; ///< in static/images/news
    int age; ///< minutes
    const char *headline, *teaser, *text; ///< "{club}" is that club's name, "FC Odertal" or "Harzer Hexen"
};

// Only the German-speaking edition has news channels.
// clang-format off
const Story STORIES[] {
    { WORLD, "mole", 24, "Maulwurf legt Spitzenspiel lahm", "Mit Helm und ohne Ausweis: Im Mittelkreis wird gebaut.",
      "Es lief die 31. Minute, als sich der Anstoßpunkt hob. Erst dachten alle an einen Trick, dann erschien ein gelber Helm. Nach kurzer Beratung erklärte das Schiedsgericht den Hügel zum neutralen Boden. Das Spiel ging außen herum weiter und endete 1:1. Der Maulwurf wurde zum Spieler der Begegnung gewählt und hat sich seitdem nicht geäußert." },
    { WORLD, "cup", 71, "Pokal beim Polieren verschwunden", "Nach drei Stunden Suche stand er wieder da: glänzend wie nie.",
      "Der Pokal war so blank, dass ihn niemand mehr sah. Dreimal ging die Suche an ihm vorbei, denn in ihm spiegelte sich nur das leere Regal. Erst ein Fingerabdruck brachte die Rettung. Geputzt wird künftig zu zweit: Eine Person poliert, die andere behält den Henkel in der Hand." },
    { WORLD, "transfer", 128, "Rekordwechsel: drei Bälle und Limonade", "Der teuerste Transfer der Kreisgeschichte ist perfekt.",
      "Vier Tage lang wurde verhandelt, zuletzt ging es nur noch um die Sorte. Am Ende einigten sich beide Seiten auf Zitrone. Die drei Bälle sind gebraucht, aber gut in Schuss. Beim Unterschreiben lief der Stift aus; seitdem gehört auch ein Tischtuch zum Verein." },
    { WORLD, "rain", 205, "Wasserschlacht endet nach Seemeilen", "Der Ball schwamm, die Abseitsfahne wehte, das Tor blieb trocken.",
      "Zur Pause stand das Wasser bis zur Strafraumgrenze, danach stand es im Strafraum. Beide Mannschaften stellten auf Kurzpass um, weil lange Bälle abtrieben. Das 0:0 war gerecht. Mitgenommen wurden ein Punkt, elf Paar nasse Socken und ein Fisch, der sich im Netz verfangen hatte." },
    { WORLD, "guard", 290, "Ordnerin fängt Ball, Stadion steht kopf", "Einhändig, mit Kaffeebecher: Jetzt fragen Vereine nach.",
      "Der Schuss ging weit drüber, die Ordnerin griff zu, und im Becher schwappte nichts über. Achttausend Menschen erhoben sich. Drei Vereine suchen nun jemanden für das Tor und riefen noch am Abend an. Die Antwort: Sehr gern, aber nur mit Kaffee." },
    { WORLD, "goal", 412, "Eigentor des Jahres: aus 60 Metern", "Rückenwind, Hasenloch, Innenpfosten. Das Video läuft überall.",
      "Gedacht war es als ruhiger Rückpass. Dann kam der Wind, dann das Hasenloch, dann der Innenpfosten. Die gegnerische Mannschaft vergaß zu jubeln und klatschte. Im Vereinsheim hängt die Szene nun als Bilderfolge, das Hasenloch hat einen Rahmen bekommen." },
    { WORLD, "studio", 560, "Umfrage: Was ruft man beim Einwurf?", "Die Mehrheit sagt: „Hier!“ Dicht dahinter: „Nicht zu mir!“",
      "Wir haben an Seitenlinien gefragt. 48 von 100 rufen „Hier!“, 41 rufen „Nicht zu mir!“, sieben rufen die Ergebnisse anderer Plätze, und vier holen gerade Bratwurst. Was wirklich hilft, wusste niemand. Der Einwurf ging jedes Mal an die Gegenseite." },

    { VILLAGE, "fans", 37, "Dorfderby: 11 gegen 9, zwei melken noch", "Anpfiff nach Stallzeit: Zur Pause war man vollzählig.",
      "Der Spielplan kennt keine Kühe, die Kühe kennen keinen Spielplan. Also begann das Derby mit neun Leuten auf der einen Seite. Nach dem Melken kamen zwei Stiefelpaare dazu und drehten das Spiel. Die Milch gab es danach für alle." },
    { VILLAGE, "bench", 96, "Muskelkater nach dem Vereinsfest", "Die Ärztekammer rät: Beim Sackhüpfen vorher dehnen.",
      "Am Montag stiegen neun von elf die Treppe rückwärts hinunter. Schuld ist das Sackhüpfen, sagt die Mannschaft. Schuld ist die Revanche, sagt die Praxis. Bis Sonntag sollen alle wieder vorwärts gehen können, ein Einsatz in der Spitze ist denkbar." },
    { VILLAGE, "goal", 183, "Ball seit 1987 im Einsatz", "Viermal geflickt, nie ausgewechselt: Nun wird gefeiert.",
      "Der Ball war bei 912 Spielen dabei und in 14 Gärten. Er hat zwei Fensterscheiben und ein Gewächshaus auf dem Gewissen. Zum Jubiläum bekommt er neue Luft und einen Platz in der Vitrine, allerdings nur unter der Woche. Am Sonntag wird er gebraucht." },
    { VILLAGE, "coach", 251, "Linienrichterin bringt eigenes Maßband", "Abseits um eine Daumenbreite. Der Daumen ist amtlich.",
      "Diskutiert wurde bisher bis zum Abendessen. Seit Sonntag wird gemessen: Daumen an die Schulter, Band an die Fußspitze, Ergebnis ins Heft. Beide Trainerbänke nickten. Es war das erste Mal." },
    { VILLAGE, "mole", 388, "Platzwart findet das Tor vom letzten Jahr", "Es stand hinter der Hecke, mit Vogelnest im Winkel.",
      "Beim Heckenschnitt klirrte es. Zum Vorschein kam das Tor, das seit der Saisonfeier vermisst wurde. Im linken Winkel brütet eine Amsel. Bis die Jungen ausgeflogen sind, wird nur flach geschossen." },

    { "", "coach", 46, "{club}: eine Woche nur Einwürfe", "Kein Fuß am Ball seit Montag. Die Arme sind bereit.",
      "Nach zuletzt elf verlorenen Einwürfen zog die Trainerbank Konsequenzen. Seit Montag wird bei {club} geworfen: im Stand, im Lauf, beim Frühstück. Die Brötchen kommen inzwischen sicher an. Am Wochenende soll es auch mit dem Ball klappen." },
    { "", "fans", 154, "Fans von {club} stricken Rekordschal", "Er reicht einmal ums Stadion und ein Stück in die Linie 4.",
      "Angefangen hat es mit einem kalten Hals. Inzwischen stricken 230 Fans von {club} in drei Schichten, der Schal ist 612 Meter lang. Er passt durch keine Einlasskontrolle, deshalb wird das Spiel am Samstag außen herum gewärmt." },
    { "", "press", 237, "43 Minuten, kein Wort zu viel", "Die Pressekonferenz von {club} im Protokoll.",
      "„Wir denken von Spiel zu Spiel.“ Auf Nachfrage: „Von einem Spiel zum nächsten.“ Ob auch das übernächste eine Rolle spiele? „Nach dem nächsten.“ Dann gab es Kuchen. Zum Kuchen äußerte sich die Führung von {club} ausführlich und sehr offen." },
    { "", "bench", 341, "Entwarnung bei {club}", "Der rätselhafte Ausschlag war Grasfarbe.",
      "Sechs grüne Knie meldete die medizinische Abteilung am Dienstag. Nach einer Untersuchung mit Seife steht fest: Alle sind gesund, und der Rasen färbt ab. Für Heimspiele sind bei {club} nun grüne Hosen im Gespräch." },
    { "", "transfer", 498, "{club}: Der Zeugwart verlängert", "Neue Laufzeit: bis alle Socken ein Paar haben.",
      "Der wichtigste Vertrag des Jahres ist unterschrieben. Im Lager von {club} warten noch 83 einzelne Socken auf ihr Gegenstück. In der Branche gilt das als Lebensstellung." },

    { "isarwinkel", "rain", 12, "Abschlusstraining auf dem Floß", "In Isarwinkel wird Gleichgewicht jetzt ernst genommen.",
      "Wer auf dem Floß den Ball stoppt, stoppt ihn überall, sagt die Trainerbank. Nach einer halben Stunde waren noch vier Leute an Bord und zwei Bälle auf dem Weg zur Donau. Das Ergebnis am Samstag: kein einziger Ausrutscher. Die Bälle wurden drei Orte weiter abgegeben." },
    { "elbdeich", "goal", 19, "Abstoß kommt mit dem Wind zurück", "In Elbdeich heißt das Heimvorteil.",
      "Windstärke acht, Abstoß, und der Ball steht in der Luft. Erst überlegt er, dann kommt er zurück. Im Tor von Elbdeich hat man dafür eine eigene Technik: warten, fangen, noch einmal. Gästemannschaften brauchen im Schnitt 20 Minuten, bis ihnen der erste Ball entgegenkommt." },
    { "zechenstadt", "derby", 27, "Stromausfall: Grubenlampen retten Derby", "4000 Helme leuchten, und das 2:1 fällt im Kegel der Kurve.",
      "Als das Flutlicht ausging, war es kurz still. Dann klickte es, erst in Block C, dann überall. Viertausend Grubenlampen leuchteten den Platz aus, immer genau dorthin, wo der Ball war. Das Siegtor fiel in der 88. Minute. Wer geschossen hatte, sah es selbst nicht: Alle Lampen leuchteten in diese Richtung." },
    { "domplatz", "cup", 33, "Glocken läuten jetzt bei jedem Tor", "Nach dem 7:5 bittet die Nachbarschaft um mehr Abwehr.",
      "Die Idee kam aus der Fankurve, das Einverständnis vom Turm. Beim ersten Heimspiel fielen zwölf Tore. Um 21 Uhr wusste die ganze Stadt das Ergebnis, um 22 Uhr gab es einen Brief. Die Abwehr von Domplatz nimmt ihn ernst." },
    { "schwarztann", "press", 41, "Kuckucksuhr zeigt Nachspielzeit an", "Viermal Kuckuck heißt: vier Minuten. Oder vier Uhr.",
      "Die elektronische Tafel ist in Reparatur, also hängte Schwarztann eine Kuckucksuhr an die Mittellinie. Der Kuckuck kam pünktlich, rief viermal und blieb dann draußen, um den Schluss zu sehen. Die Gäste haben Einspruch eingelegt. Sie hatten fünf gehört." },
    { "seenplatte", "rain", 52, "Balldienst fährt jetzt Tretboot", "Hinter dem Gästetor von Seenplatte beginnt das Wasser.",
      "Bisher wurde geschwommen, nun ist die Flotte da: zwei Tretboote und ein Schwan. Ein verschossener Elfmeter kostet damit nur noch drei Minuten. Der Schwan ist langsamer, aber beliebter. Die Warteliste für den Balldienst reicht bis zum Sommer." },
    { "weinberg", "coach", 58, "Steilpass bekommt neue Bedeutung", "Der neue Trainingsplatz von Weinberg hat 14 Grad Gefälle.",
      "Bergab spielt Weinberg den schnellsten Fußball der Liga. Bergauf wird viel geredet. Nach der Halbzeit wechselt man die Seiten und die Meinung. Am Samstag ist der Gegner eben, darauf freut sich vor allem das Mittelfeld." },
    { "heide", "mole", 64, "Schafe mähen den Rasen, aber nur links", "Über rechts läuft bei den Heide Kickers nichts mehr.",
      "Achtzig Schafe ersetzen seit April den Mäher. Links ist das Gras nun kurz wie im Pokalfinale, rechts reicht es bis zum Knie. Warum, weiß niemand. Der Linksaußen hat schon neun Vorlagen. Der Rechtsaußen wurde am Mittwoch gefunden und ist wohlauf." },
    { "foerde", "goal", 77, "Möwe klaut Eckfahne", "Die Ecke zählte trotzdem. Kopfball, Tor, Fischbrötchen.",
      "Sie kam von der Hafenseite, nahm die Fahne und stieg auf. Die Ecke wurde dort getreten, wo die Fahne gestanden hatte, und landete im Netz. Die Möwe drehte eine Ehrenrunde. Zurück gab sie die Fahne erst gegen ein Fischbrötchen ohne Zwiebeln." },
    { "kreidefelsen", "coach", 83, "Die Linien sind jetzt echte Kreide", "Frisch vom Felsen. Bei Regen wird neu gezeichnet.",
      "Kreidefelsen spart im Jahr 40 Eimer Farbe. Dafür steht bei Schauern immer jemand mit einem Brocken an der Seitenlinie und zieht nach, am Samstag elfmal. In der 70. Minute war der Strafraum etwas größer als vorher. Gepfiffen wurde der Elfmeter trotzdem." },
    { "rhoen", "guard", 92, "Maskottchen jagt Rote Karte", "Der Bulle ist friedlich. Er mag nur die Farbe nicht.",
      "Zum zweiten Mal in dieser Saison musste eine Rote Karte in Sicherheit gebracht werden. Das Maskottchen der Rhönbullen, 140 Kilo Plüsch, hatte Anlauf genommen. Die Karte gilt, das Schiedsgespann sitzt auf dem Tribünendach und lässt ausrichten, dass es ihm dort gefällt." },
    { "saaleturm", "derby", 101, "Turmuhr geht vor: Anpfiff zu früh", "Saaleturm führte 1:0, bevor die Gäste umgezogen waren.",
      "Seit 1703 geht die Turmuhr drei Minuten vor, und im Stadion richtet man sich danach. Die Gäste richteten sich nach ihrem Telefon. Das frühe Tor wurde zurückgenommen, das zweite auch, denn da war schon Halbzeit. Auf dem Turm sieht man keinen Grund zur Eile." },
    { "vulkane", "goal", 113, "Rasenheizung seit 11.000 Jahren in Betrieb", "In der Eifel dampft der Elfmeterpunkt, und es riecht nach Ei.",
      "Andere zahlen für warmen Rasen, die Eifel Vulkane haben ihn geerbt. Im Winter kommen die Fans barfuß. Am Elfmeterpunkt wird vor dem Spiel gefrühstückt: Ein Ei braucht dort sechs Minuten, bei Heimsiegen fünf." },
    { "glocken", "fans", 122, "Kuhglocken: Schiri hört eigenen Pfiff nicht", "Im Allgäu wird jetzt gewinkt.",
      "Dreitausend Glocken auf der Südtribüne, und mittendrin eine Pfeife. Abseits gab es am Samstag nicht, weil es niemand hörte. Nun wird gewinkt: einmal für Freistoß, zweimal für Ecke. Die Kühe hinter dem Tor haben sich daran gewöhnt und winken mit den Ohren zurück." },
    { "odertal", "mole", 134, "Biber baut Damm vor dem Gästetor", "Solide Arbeit, sagt die Bauaufsicht. Tore fielen keine.",
      "Am Freitag standen die Pfosten, am Samstag war dazwischen alles zu. Der Biber hatte nachts gearbeitet und die Eckfahnen gleich mit verbaut. Odertal schoss 27-mal auf den Damm. Der Gast bot dem Biber noch auf dem Platz einen Vertrag für die Innenverteidigung an." },
    { "spreekahn", "studio", 147, "Mannschaftsbus ist jetzt ein Kahn", "Anreise: neun Stunden. Stimmung: hervorragend.",
      "Der Bus war kaputt, der Kahn war frei. Mit vier Knoten ging es zum Auswärtsspiel, vorbei an zwei Schleusen und einer Hochzeit, bei der man zum Essen blieb. Angekommen ist Spreekahn zur zweiten Halbzeit. Die endete 3:0." },
    { "hexen", "derby", 163, "Fliegender Wechsel wörtlich genommen", "Besen im Strafraum: Die Harzer Hexen sprechen von Werbung.",
      "In der 60. Minute kam der Wechsel von oben. Der Besen landete am Elfmeterpunkt, die Nummer 13 stieg ab und verwandelte. In den Regeln steht über Besen nichts. Das Sportgericht hat sich vertagt, auf die Nacht zum 1. Mai." },
    { "moor", "rain", 176, "„Wir sinken nicht. Höchstens das Tor.“", "Rot-Weiß Moor misst die Latte jetzt vor jedem Spiel nach.",
      "Acht Zentimeter im Jahr, das ist normal, sagt der Verein. Zur Saisonmitte wird das Tor wieder herausgezogen, alle packen mit an. Wer im Moor spielt, schießt flach. Zuletzt sank auch die Trainerbank, aber nur bis zu den Armlehnen." },
};
// clang-format on

/// As mails and feeds write it, whatever the language of the system.
std::string dateText(std::int64_t second)
{
    const std::time_t time = second;
    std::tm parts {};
    gmtime_r(&time, &parts);
    std::ostringstream text;
    text.imbue(std::locale::classic());
    text << std::put_time(&parts, "%a, %d %b %Y %H:%M:%S +0000");
    return text.str();
}

/// The newest first. The world hears of what happens in every club.
std::vector<const Story*> storiesFor(const std::string& channel)
{
    std::vector<const Story*> stories;
    for (const Story& story : STORIES) {
        const std::string from = story.channel;
        const bool isClubs = channel != WORLD && channel != VILLAGE;
        if (from == channel || (from.empty() ? isClubs : channel == WORLD && from != VILLAGE))
            stories.push_back(&story);
    }
    std::stable_sort(stories.begin(), stories.end(), [](auto* a, auto* b) { return a->age < b->age; });
    return stories;
}

std::string photoOf(const Story& story) { return std::string("static/images/news/") + story.photo + ".jpg"; }

Json sendChannel(Call& call)
{
    const std::string channel = call.text("channel");
    const std::string club = favouriteClubName(channel);
    if (club.empty() && channel != WORLD && channel != VILLAGE)
        throw Refusal(Refusal::BAD_REQUEST, "There is no channel \"" + channel + "\"");
    const std::string title = !club.empty() ? club : channel == WORLD ? "Fußball total" : "Kreisliga kompakt";
    std::ostringstream feed;
    feed << R"(<?xml version="1.0" encoding="UTF-8"?>
<rss version="2.0" xmlns:media="urn:media"><channel><title>)"
         << escaped(title) << "</title><link>" << call.baseUrl
         << "</link><description>Erfunden und erlogen, aber gut geschrieben</description>"
            "<language>de</language><lastBuildDate>"
         << dateText(call.seconds()) << "</lastBuildDate>\n";
    for (const Story* story : storiesFor(channel)) {
        const std::string page = call.baseUrl + "news/article?story=" + std::to_string(story - STORIES)
            + "&amp;channel=" + channel;
        feed << "<item><title>" << escaped(replaced(story->headline, "{club}", club))
             << "</title><description>" << escaped(replaced(story->teaser, "{club}", club))
             << "</description><link>" << page << "</link><guid>" << page << "</guid><pubDate>"
             << dateText(call.seconds() - story->age * 60) << "</pubDate><media:thumbnail url=\""
             << call.baseUrl << photoOf(*story) << "\"/></item>\n";
    }
    feed << "</channel></rss>\n";
    return call.answerPlainly(feed.str(), "application/rss+xml; charset=utf-8");
}

Json sendArticle(Call& call)
{
    const std::int64_t number = call.number("story");
    if (number < 0 || number >= std::int64_t(std::size(STORIES)))
        throw Refusal(Refusal::BAD_REQUEST, "There is no such article");
    const Story& story = STORIES[number];
    const std::string page = R"(<!DOCTYPE html>
<html lang="de"><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>{headline}</title>
<style>body{font:19px/1.55 Lato,sans-serif;color:#1C2B3A;background:#8FD694;margin:0}
main{max-width:640px;margin:4vh auto;background:#FFF9EC;border-radius:24px;overflow:hidden}
img{width:100%;display:block}div{padding:8px 32px 32px}h1{color:#1D5A9E;line-height:1.2}b{color:#5B6B7A}</style>
<main><img src="/{photo}" alt=""><div><h1>{headline}</h1><b>{teaser}</b><p>{text}</p></div></main></html>
)";
    std::string text = page;
    for (const auto& [field, value] : { std::pair { "{headline}", story.headline },
             { "{teaser}", story.teaser }, { "{text}", story.text } })
        text = replaced(text, field, escaped(value));
    text = replaced(text, "{photo}", photoOf(story));
    return call.answerPlainly(replaced(text, "{club}", escaped(favouriteClubName(call.text("channel")))),
        "text/html; charset=utf-8");
}

} // namespace

Feature localbackend::news()
{
    return { { { "/news/feed", sendChannel }, { "/news/article", sendArticle } } };
}
