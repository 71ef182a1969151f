/*
 * Answers the game's calls for help topics, help articles, news and messages with texts in four
 * languages. help() pairs call names with handlers, and each handler builds a new Json array from
 * constant texts and the call. The help calls belong together: getTopics numbers the topics, and
 * getArticles turns such a number back into a position in the same table. Help articles and news
 * both pass through record(), which picks the language and builds the picture's address, while the
 * two kinds of messages are put together in their own handlers.
 */
#include "../Catalogue.h"
#include "../Text.h"
#include "features.h"

using namespace localbackend;

namespace {

// One text with an optional picture, used for help articles, for news and for the welcome message.
// It has no field for a number: the handlers derive the ids from positions in the tables, so
// moving an entry changes its id.
struct Article {
    // Sent to the game as it stands. Nothing here looks an entry up by it, since getArticles goes
    // by the topic's number. News and the welcome message leave it empty.
    std::string uuid;
    std::string picture; // one of the shop's, or of the magazine's photos; empty for none
    // The texts stand in the order English, German, Spanish, French, and languageIndex() picks one
    // by position, so a new entry must keep this order. The content may hold HTML links with their
    // quotes escaped for C++. It goes out exactly as written, including a "%1$s", which no handler
    // here fills in.
    Texts header, content;
};

// A heading with its articles. getTopics sends only the heading and the uuid; the articles follow
// when getArticles is called with the topic's number.
struct Topic {
    std::string uuid;
    Texts header;
    // The order counts, as it is the order of display data sent to the game and the source of the
    // ids: the first article of topic 3 gets 300, the next one 301.
    std::vector<Article> articles;
};

// The game opens three of these by their uuids: the second topic, and its articles on fans and seats. Links
// have this form alone: first the address, then the target. "%1$s" is the support desk's form.
// clang-format off
const std::vector<Topic> TOPICS {
    { "first_steps", { "First steps", "Erste Schritte", "Primeros pasos", "Premiers pas" }, {
        { "found_club", "club_house", { "Found your club", "Gründe deinen Verein", "Funda tu club", "Fonde ton club" },
          { "Your club house is there already. Give your club a name, an emblem and colours, and your first players come to the pitch.",
            "Dein Vereinsheim steht schon. Gib deinem Verein Namen, Wappen und Farben, und die ersten Spieler kommen auf den Platz.",
            "La sede de tu club ya está en pie. Elige nombre, escudo y colores, y tus primeros jugadores saltarán al campo.",
            "Ton club-house est déjà là. Choisis un nom, un écusson et des couleurs : tes premiers joueurs arrivent sur le terrain." } },
        { "level", "", { "Reach the next level", "Erreiche das nächste Level", "Sube de nivel", "Passe au niveau suivant" },
          { "Collecting money and playing matches bring experience. Each new level unlocks buildings in the shop, and more ground to build on.",
            "Geld einsammeln und Spiele bestreiten bringt Erfahrung. Jedes neue Level schaltet Gebäude im Shop frei und mehr Gelände zum Bauen.",
            "Recoger dinero y jugar partidos da experiencia. Cada nivel desbloquea edificios en la tienda y más terreno para construir.",
            "Récolter de l'argent et jouer des matchs rapporte de l'expérience. Chaque niveau débloque des bâtiments et de nouveaux terrains." } },
    } },
    { "53c7d01d8843f9.30276248", { "Your club grounds", "Dein Vereinsgelände", "Los terrenos del club", "Le domaine du club" }, {
        { "money", "snack_bar", { "Earn money", "Verdiene Geld", "Gana dinero", "Gagne de l'argent" },
          { "Snack bars, fan shops and car parks earn money as long as a road leads to them. Tap the coin above a building to collect it. Small shops are quick, large ones are worth a longer wait.",
            "Imbissbuden, Fanshops und Parkplätze verdienen Geld, solange ein Weg zu ihnen führt. Tippe auf die Münze über dem Gebäude, um es einzusammeln. Kleine Läden sind schnell, bei großen lohnt sich das Warten.",
            "Los bares, las tiendas y los aparcamientos dan dinero si un camino llega hasta ellos. Toca la moneda sobre el edificio para recogerlo. Los pequeños son rápidos; con los grandes merece la pena esperar.",
            "Buvettes, boutiques et parkings rapportent de l'argent si un chemin y mène. Touche la pièce au-dessus du bâtiment pour la récolter. Les petits sont rapides, les grands valent la patience." } },
        { "contracts", "office", { "Get contracts", "Hol dir Verträge", "Consigue contratos", "Obtiens des contrats" },
          { "Every player in your line-up costs contracts in each match. Your office negotiates new ones, matches bring some, and the shop has packages when you are in a hurry.",
            "Jeder Spieler in deiner Aufstellung kostet pro Spiel Verträge. Neue verhandelt dein Büro, einige bringen die Spiele, und wenn es eilt, hat der Shop ganze Pakete.",
            "Cada jugador de tu alineación cuesta contratos en cada partido. Tu oficina negocia nuevos, los partidos dan algunos y la tienda vende paquetes si tienes prisa.",
            "Chaque joueur aligné coûte des contrats à chaque match. Ton bureau en négocie, les matchs en rapportent et la boutique vend des packs quand ça presse." } },
        { "53c7d5e1a0b956.04236578", "fan_shop", { "Fans", "Fans", "Aficionados", "Fans" },
          { "Fans come for a club that looks good: shops, trees, flags and fountains all attract some. The more fans come to a home match, the more the tickets earn. Keep your fountains clean, or fans stay away.",
            "Fans kommen zu einem Verein, der etwas hermacht: Läden, Bäume, Fahnen und Brunnen locken sie an. Je mehr Fans zum Heimspiel kommen, desto mehr bringen die Eintrittskarten. Halte deine Brunnen sauber, sonst bleiben sie weg.",
            "Los aficionados acuden a un club bonito: tiendas, árboles, banderas y fuentes los atraen. Cuantos más vengan al partido en casa, más ganas con las entradas. Mantén limpias las fuentes o no vendrán.",
            "Les fans aiment les beaux clubs : boutiques, arbres, drapeaux et fontaines les attirent. Plus ils sont nombreux à domicile, plus la billetterie rapporte. Garde tes fontaines propres, sinon ils partent." } },
        { "53c7d5e19d0107.44112169", "stand", { "Stadium capacity", "Stadionkapazität", "Capacidad del estadio", "Capacité du stade" },
          { "Only fans who find a seat pay for it. Build stands around your pitch and extend them when more fans want to come than fit in.",
            "Nur Fans, die einen Platz finden, zahlen dafür. Baue Tribünen rund um dein Spielfeld und erweitere sie, wenn mehr Fans kommen wollen, als hineinpassen.",
            "Solo pagan los aficionados que encuentran asiento. Construye gradas alrededor del campo y amplíalas cuando quieran venir más de los que caben.",
            "Seuls les fans assis paient leur place. Construis des tribunes autour du terrain et agrandis-les quand la demande dépasse la capacité." } },
    } },
    { "team", { "Your team", "Dein Team", "Tu equipo", "Ton équipe" }, {
        { "lineup", "", { "Line up your team", "Stelle dein Team auf", "Haz la alineación", "Compose ton équipe" },
          { "Choose a player in your squad and send them onto the pitch with the arrow. Everybody plays in their own position. Look at freshness, too: tired players lose strength. With fewer than seven who are fit and have a contract, the match is called off.",
            "Wähle einen Spieler in deinem Kader und schick ihn mit dem Pfeil aufs Feld. Alle spielen auf ihrer eigenen Position. Achte auch auf die Frische: Wer müde ist, verliert an Stärke. Mit weniger als sieben fitten Spielern unter Vertrag fällt das Spiel aus.",
            "Elige a un jugador de tu plantilla y mándalo al campo con la flecha. Cada cual juega en su posición. Mira también la frescura: el cansancio resta fuerza. Con menos de siete en forma y con contrato, el partido se suspende.",
            "Choisis un joueur de ton effectif et envoie-le sur le terrain avec la flèche. Chacun joue à son poste. Surveille la fraîcheur : la fatigue coûte de la force. À moins de sept joueurs aptes et sous contrat, le match est annulé." } },
        { "training", "training_ground", { "Train", "Trainiere", "Entrena", "Entraîne-toi" },
          { "Tap your training ground, choose a training session and the players who take part. It improves attack, midfield or defence, but makes them tired. Talented players learn faster. A medical centre gives tired legs new strength.",
            "Tippe auf deinen Trainingsplatz, wähle ein Training und wer mitmacht. Es verbessert Angriff, Mittelfeld oder Abwehr, macht aber müde. Talente lernen schneller. Ein Medizinisches Zentrum gibt müden Beinen neue Kraft.",
            "Toca el campo de entrenamiento, elige un ejercicio y quién participa. Mejora el ataque, el medio campo o la defensa, pero cansa. Quien tiene talento aprende antes. Un centro médico devuelve la fuerza a las piernas cansadas.",
            "Touche ton terrain d'entraînement, choisis un exercice et les participants. Il améliore l'attaque, le milieu ou la défense, mais fatigue. Les talents progressent plus vite. Un centre médical redonne des forces aux jambes fatiguées." } },
        { "transfers", "", { "Buy and sell players", "Kaufe und verkaufe Spieler", "Compra y vende jugadores", "Achète et vends des joueurs" },
          { "New players reach the transfer market all the time, so look in now and then. Compare talent, skills and the contracts that a player costs in each match. Anyone who no longer fits your team can be sold from the squad. A sale brings half of what the player would cost you: that is the market value that you see in the squad.",
            "Auf den Transfermarkt kommen ständig neue Spieler, also schau ab und zu vorbei. Vergleiche Talent, Fähigkeiten und die Verträge, die ein Spieler pro Spiel kostet. Wer nicht mehr ins Team passt, lässt sich im Kader verkaufen. Ein Verkauf bringt die Hälfte von dem, was der Spieler dich kosten würde: Das ist der Marktwert, den du im Kader siehst.",
            "Al mercado llegan jugadores nuevos sin parar: échale un vistazo de vez en cuando. Compara el talento, las habilidades y los contratos que cuesta cada partido. Quien ya no encaje se puede vender desde la plantilla. Una venta da la mitad de lo que te costaría ese jugador: es el valor de mercado que ves en la plantilla.",
            "De nouveaux joueurs arrivent sans cesse sur le marché : passe y jeter un œil. Compare talent, qualités et contrats par match. Un joueur qui ne convient plus se vend depuis l'effectif. Une vente rapporte la moitié de ce qu'il te coûterait : c'est la valeur marchande affichée dans l'effectif." } },
    } },
    { "matches", { "Matches", "Spiele", "Partidos", "Matchs" }, {
        { "league", "", { "Climb the league", "Steige auf", "Asciende en la liga", "Grimpe en ligue" },
          { "Eight clubs play in your league. The best are promoted at the end of the season, the last go down. Take your place for the next season in time: the badge at the edge of the screen reminds you.",
            "In deiner Liga spielen acht Vereine. Die besten steigen am Saisonende auf, die letzten ab. Melde dich rechtzeitig zur nächsten Saison an: Das Abzeichen am Bildschirmrand erinnert dich daran.",
            "En tu liga juegan ocho clubes. Al final de la temporada suben los mejores y bajan los últimos. Apúntate a tiempo a la próxima: la insignia al borde de la pantalla te lo recuerda.",
            "Huit clubs jouent dans ta ligue. En fin de saison, les meilleurs montent et les derniers descendent. Inscris-toi à temps à la suivante : le badge au bord de l'écran te le rappelle." } },
        { "cards", "", { "Play action cards", "Spiele Aktionskarten", "Juega cartas de acción", "Joue des cartes d'action" },
          { "Matches bring you items. Two to four of them make an action card, behind the button CARDS. Put cards into your line-up's tactics before the match, and play them when your team attacks or has to defend. Long Run fits a run, Low Cross a cross or corner, Wall a free kick or corner, Offside Trap a run or cross; all others fit every attack.",
            "Spiele bringen dir Fundstücke. Aus zwei bis vier davon wird hinter dem Knopf KARTEN eine Aktionskarte. Lege Karten vor dem Spiel in die Taktik deiner Aufstellung und spiele sie, wenn dein Team angreift oder verteidigen muss. Langer Lauf passt zu Läufen, Flache Flanke zu Flanken und Ecken, Mauer zu Freistößen und Ecken, Abseitsfalle zu Läufen und Flanken; alle anderen passen zu jedem Angriff.",
            "Los partidos te dan objetos. Con dos a cuatro se hace una carta de acción, tras el botón CARTAS. Añade cartas a la táctica antes del partido y juégalas cuando tu equipo ataque o defienda. Carrera larga sirve en carreras; Centro raso, en centros y córners; Barrera, en tiros libres y córners; Fuera de juego, en carreras y centros; las demás sirven siempre.",
            "Les matchs te rapportent des objets. Deux à quatre d'entre eux font une carte d'action, derrière le bouton CARTES. Place tes cartes dans la tactique avant le match et joue-les en attaque ou en défense. Longue course sert aux courses, Centre à ras de terre aux centres et corners, Mur aux coups francs et corners, Piège du hors-jeu aux courses et centres ; les autres servent toujours." } },
        { "bets", "", { "Bet on friends", "Wette auf Freunde", "Apuesta por tus amigos", "Parie sur tes amis" },
          { "You can bet on your friends' matches. Visit a friend before the kick-off and tap the office there. The right winner pays, the exact result pays more.",
            "Du kannst auf die Spiele deiner Freunde wetten. Besuche sie vor dem Anpfiff und tippe dort auf das Büro. Der richtige Sieger zahlt sich aus, das genaue Ergebnis noch mehr.",
            "Puedes apostar en los partidos de tus amigos. Visítalos antes del inicio y toca su oficina. Acertar quién gana da premio; el resultado exacto, más.",
            "Tu peux parier sur les matchs de tes amis. Rends-leur visite avant le coup d'envoi et touche leur bureau. Le bon vainqueur rapporte, le score exact encore plus." } },
    } },
    { "support", { "Help and rules", "Hilfe und Regeln", "Ayuda y reglas", "Aide et règles" }, {
        { "contact", "", { "Ask us", "Frag uns", "Pregúntanos", "Contacte-nous" },
          { "Something doesn't work, or you have an idea? <a href=\"%1$s\" target=\"_blank\">Write to us</a>. The form knows your club already.",
            "Etwas funktioniert nicht, oder du hast eine Idee? <a href=\"%1$s\" target=\"_blank\">Schreib uns</a>. Das Formular kennt deinen Verein schon.",
            "¿Algo no funciona o tienes una idea? <a href=\"%1$s\" target=\"_blank\">Escríbenos</a>. El formulario ya conoce tu club.",
            "Un problème ou une idée ? <a href=\"%1$s\" target=\"_blank\">Écris-nous</a>. Le formulaire connaît déjà ton club." } },
        { "legal", "", { "Terms and privacy", "Bedingungen und Datenschutz", "Condiciones y privacidad", "Conditions et confidentialité" },
          { "Read the <a href=\"/agb\" target=\"_blank\">terms of use</a>, how we treat <a href=\"/datenschutz\" target=\"_blank\">your data</a>, and <a href=\"/impressum\" target=\"_blank\">who we are</a>.",
            "Lies die <a href=\"/agb\" target=\"_blank\">Nutzungsbedingungen</a>, wie wir mit <a href=\"/datenschutz\" target=\"_blank\">deinen Daten</a> umgehen, und <a href=\"/impressum\" target=\"_blank\">wer wir sind</a>.",
            "Lee las <a href=\"/agb\" target=\"_blank\">condiciones de uso</a>, cómo tratamos <a href=\"/datenschutz\" target=\"_blank\">tus datos</a> y <a href=\"/impressum\" target=\"_blank\">quiénes somos</a>.",
            "Lis les <a href=\"/agb\" target=\"_blank\">conditions d'utilisation</a>, comment nous traitons <a href=\"/datenschutz\" target=\"_blank\">tes données</a> et <a href=\"/impressum\" target=\"_blank\">qui nous sommes</a>." } },
    } },
};

const std::vector<Article> NEWS {
    { "", "cup", { "A new season begins", "Eine neue Saison beginnt", "Empieza una nueva temporada", "Une nouvelle saison commence" },
      { "The pitches are mown and the lines are white. Eight clubs, one cup: take your place in the league and show them how it's done.",
        "Die Plätze sind gemäht, die Linien frisch gezogen. Acht Vereine, ein Pokal: Melde dich an und zeig der Liga, wie es geht.",
        "El césped está cortado y las líneas, pintadas. Ocho clubes, una copa: apúntate y demuestra cómo se juega.",
        "Les pelouses sont tondues, les lignes tracées. Huit clubs, une coupe : inscris-toi et montre comment on joue." } },
    { "", "fans", { "Family day at the club", "Familientag im Verein", "Día de la familia en el club", "Journée des familles au club" },
      { "A bouncy castle brings a hundred fans for a day. Put it up before your next home match, and count the tickets afterwards.",
        "Eine Hüpfburg bringt für einen Tag hundert Fans. Stell sie vor dem nächsten Heimspiel auf und zähle danach die Eintrittskarten.",
        "Un castillo hinchable atrae a cien aficionados durante un día. Móntalo antes del próximo partido en casa y cuenta las entradas.",
        "Un château gonflable attire cent fans pendant une journée. Installe-le avant le prochain match à domicile et compte les billets." } },
};

// Only getMessages reads this, and it takes just the header and the content. A uuid or picture
// entered here would not reach the game.
const Article WELCOME { "", "", { "Welcome to the club!", "Willkommen im Verein!", "¡Te damos la bienvenida!", "Bienvenue au club !" },
    { "Good to have you here. The coach, the fans and the snack bar are waiting for you. If you need advice, tap the question mark that most screens have.",
      "Schön, dass du da bist. Trainer, Fans und Imbissbude warten schon auf dich. Wenn du Rat brauchst, tippe auf das Fragezeichen, das du fast überall findest.",
      "Qué bien que estés aquí. El entrenador, la afición y el bar te esperan. Si necesitas consejo, toca el signo de interrogación que verás en casi todas las pantallas.",
      "Ravis de te voir ici. L'entraîneur, les fans et la buvette t'attendent. Besoin d'un conseil ? Touche le point d'interrogation : presque tous les écrans en ont un." } };
// clang-format on

std::string address(const Article& article)
{
    // An article without a picture must give an empty address, or the result would be
    // "static/images/shop/.png". With a picture, "club_house" becomes
    // "static/images/shop/club_house.png".
    return article.picture.empty() ? "" : "static/images/shop/" + article.picture + ".png";
}

// Turns an article into the object that the game receives, in one language. The caller passes the
// id, because help articles and news are numbered differently. The picture's address is that of
// the shop's folder, so getNews has to replace it afterwards.
Json record(const Article& article, const std::string& language, int id)
{
    // One index serves both header and content, so the two can't end up in different languages.
    // Texts is indexed directly with it, which relies on languageIndex() returning a position that
    // exists in the list.
    const size_t index = languageIndex(language);
    // All five keys are present in every record, even when their value is empty. The article
    // "level", for example, has an image_url that is an empty string rather than no image_url.
    return { { "id", id }, { "uuid", article.uuid }, { "header", article.header[index] },
        { "content", article.content[index] }, { "image_url", address(article) } };
}

// Lists the headings without their articles. The language comes from the call's own "lang"
// parameter, as in getArticles, whereas news and messages ask call.language().
Json getTopics(Call& call)
{
    // Starting with an explicit array fixes the type of the answer, so that it is a list however
    // many entries follow.
    Json topics = Json::array();
    // The id is worked out before push_back adds the entry, so size() still counts only the
    // earlier ones: the first topic gets 0 + 1 = 1, the second 1 + 1 = 2. getArticles depends on
    // this numbering without gaps. Leaving a topic out of this loop would shift all later ids and
    // open the wrong articles.
    for (const Topic& topic : TOPICS)
        topics.push_back({ { "id", topics.size() + 1 }, { "uuid", topic.uuid }, { "description", "" },
            { "header", topic.header[languageIndex(call.text("lang"))] } });
    return topics;
}

// Gives the articles of one topic, chosen by the id that getTopics has sent. A number that belongs
// to no topic gives an empty list, not an error.
Json getArticles(Call& call)
{
    // Kept as a signed 64-bit number until the range is checked, so that a negative or very large
    // value is compared as it is and not cut down to one that looks valid.
    const std::int64_t topic = call.number("topic_id");
    Json articles = Json::array();
    // Ids count from 1 but the vector from 0, hence topic - 1. Zero must be kept out, since 0 - 1
    // would become a huge index; with five topics, 6 is refused as well. The article ids are topic
    // * 100 plus the number of articles already added: topic 2 gives 200, 201, 202 and 203. They
    // stay distinct between topics as long as no topic has more than 100 articles. The check also
    // keeps the product small enough for int.
    if (topic > 0 && topic <= std::int64_t(TOPICS.size()))
        for (const Article& article : TOPICS[topic - 1].articles)
            articles.push_back(record(article, call.text("lang"), int(topic * 100 + articles.size())));
    return articles;
}

// Sends every news entry, whatever the call asks for. It reuses record() and then adjusts the
// result, because news have their pictures in another folder and carry a date.
Json getNews(Call& call)
{
    Json all = Json::array();
    for (const Article& article : NEWS) {
        // The size is read before the entry is added, so the ids run 1, 2 and so on. They must
        // stay below the id of the welcome message in getMessages.
        all.push_back(record(article, call.language(), int(all.size()) + 1));
        // back() is the record just added, so this has to follow push_back. It overwrites the
        // address that record() has made: "static/images/shop/cup.png" becomes
        // "static/images/news/cup.jpg".
        all.back()["image_url"] = "static/images/news/" + article.picture + ".jpg";
        // The table holds no dates. Each entry takes its time from the call, so all the news in an
        // answer are dated by the call and not by when they were written.
        all.back()["created_date"] = call.seconds();
    }
    return all;
}

// Puts the welcome message first and the player's own messages after it. The list therefore has at
// least one entry, even for a player without messages.
Json getMessages(Call& call)
{
    // News count up from 1, so this id stays free while there are fewer than 1000 of them. With an
    // id of 1 or 2, reading a news entry would also mark the welcome as read, and the other way
    // round.
    constexpr int AFTER_ALL_NEWS = 1000; // both kinds share their read marks
    const size_t index = languageIndex(call.language());
    // The outer array holds a single object. Unlike in record(), the texts sit one level deeper,
    // under "data", and are called "title" and "body" instead of "header" and "content".
    Json all = Json::array({ { { "id", AFTER_ALL_NEWS }, { "time", call.seconds() },
        { "data", { { "title", WELCOME.header[index] }, { "body", WELCOME.content[index] } } } } });
    // These are added unchanged, with their own ids and in their stored order. No language is
    // picked for them, so they must already have the form of the welcome entry: an id, a time, and
    // data with title and body.
    for (const Json& message : call.player()["messages"]) // that editors have written
        all.push_back(message);
    return all;
}

/// Shown before the game begins.
Json getSystemMessages(Call& call)
{
    static const Texts headline { "Nothing is saved", "Nichts wird gespeichert", "No se guarda nada",
        "Rien n'est enregistré" };
    // The %1 is filled in below with the file's name, so each translation must contain it, or the
    // player won't learn which file is meant. This differs from the "%1$s" in the help texts,
    // which is sent on as it is.
    static const Texts message {
        "You can play, but your club is lost when the game ends. This file can't be written: %1",
        "Du kannst spielen, aber am Ende ist dein Verein verloren. Diese Datei lässt sich nicht schreiben: "
        "%1",
        "Puedes jugar, pero perderás tu club al terminar. No se puede escribir este archivo: %1",
        "Tu peux jouer, mais ton club sera perdu à la fin. Ce fichier ne peut pas être écrit : %1"
    };
    // An empty name means that there is nothing to report. The answer is then an empty list, so no
    // warning appears.
    if (call.unwritable.empty())
        return Json::array();
    const size_t index = languageIndex(call.language());
    // At most one message is sent. The name is put in after the language has been chosen, so the
    // static texts keep their %1 for the next call.
    return Json::array({ { { "headline", headline[index] },
        { "message", replaced(message[index], "%1", call.unwritable) } } });
}

} // namespace

// The only function here that other files can reach, since all else is in the unnamed namespace.
// It just stores which handler belongs to which name; the tables are read when a handler runs. A
// new handler has to take a Call& and return Json like the others, and stays unreachable until it
// is entered here under the exact name that the game calls.
Feature localbackend::help()
{
    return { {
        { "game/GetAllHelpTopics", getTopics },
        { "game/GetHelpArticles", getArticles },
        { "communication/GetAllNews", getNews },
        { "communication/GetSystemMessages", getSystemMessages },
        { "user/GetMessages", getMessages },
    } };
}
