/*
 * Holds the quests of the game as two fixed tables: the deeds that requests to the server can
 * prove, and the quests with their texts, tasks and rewards. They are tied together by name: a
 * task such as "Planted" refers to the deed of that name, which says which request counts. Quests
 * form a tree through .after, starting at "name". Both tables are built on first use and handed
 * out as constant references.
 */
#include "QuestBook.h"

using namespace localbackend;

// Tells which request stands for which deed. Renaming one means renaming the task in questBook()
// too, as only the equal text connects them. Three task names there, "ViewSquad", "ZoomIn" and
// "ViewLeagueTable", have no entry here, since no request is listed for them.
const std::vector<Deed>& localbackend::deeds()
{
    // Three deeds share "grid/PlaceItem" and differ in the values listed for "item". The lists
    // don't overlap, so a placed snack bar can't also match "Planted", while a fir and a birch
    // both match it. A new plant has to be added to that list to count.
    static const std::vector<Deed> all {
        { "CreatedTeam", "team/CreateTeam" },
        { "CollectedMoney", "grid/ChangeState", nullptr, {}, "User::REWARDS_RECEIVED" },
        { "BuiltSnackBar", "grid/PlaceItem", "item", { "snack_bar" } },
        { "Planted", "grid/PlaceItem", "item", { "tree", "fir", "birch", "cherry_tree", "flowers" } },
        { "BuiltTrainingGround", "grid/PlaceItem", "item", { "training_ground" } },
        { "SavedLineUp", "team/SetLineUp" },
        { "StartedTraining", "player/StartTraining" },
        { "ArrangedMatch", "tournament/ScheduleFriendlyMatch" },
        { "CollectedGift", "actioncard/CollectLootItemsForMatch" },
        { "CraftedCard", "actioncard/CraftActionCard" },
        { "BoughtContracts", "user/BuyContracts" },
        { "BoughtPlayer", "player/BuyPlayerFromTransferMarket" },
        { "JoinedSeason", "tournament/JoinTournament" },
        { "PlacedBet", "bet/PlaceBet" },
    };
    // The table is a local static: C++ builds it once, on the first call, even if several threads
    // arrive together. References to its entries stay valid until the program ends, as nothing
    // changes it afterwards.
    return all;
}

// clang-format off
const std::vector<Quest>& localbackend::questBook()
{
    // .after names the id of the quest that comes before, null for the first. "sausage" and
    // "eleven" both follow "name"; the longest path is name, eleven, rules, headline, velvet,
    // expert. Some rewards supply the next quest: "eleven" gives the training ground that "sweat"
    // wants built, "headline" the laces and bottle before "sleeve" asks for a card. Keep such
    // pairs together when changing rewards or order. Texts come in English, German, Spanish,
    // French. Designated initializers must follow the order in which the struct declares its
    // fields; those left out take their defaults.
    static const std::vector<Quest> all {
        { .id = "name", .after = nullptr, .npc = "manager",
          .names = { "A Club Needs a Name", "Ein Name für den Verein", "Un club necesita un nombre", "Un club a besoin d'un nom" },
          .descriptions = {
              "Good day. I have here one pitch, one club house and a snack bar that smells of yesterday. What I don't have is a name for the letterhead. Would you be so kind?",
              "Guten Tag. Ich verwalte hier einen Platz, ein Vereinsheim und eine Imbissbude, die nach gestern riecht. Nur für den Briefkopf fehlt mir ein Name. Wärst du so freundlich?",
              "Buenos días. Tengo un campo, una sede y un bar que huele a ayer. Lo que no tengo es un nombre para el membrete. ¿Serías tan amable?",
              "Bonjour. J'ai un terrain, un club-house et une buvette qui sent la veille. Il ne me manque qu'un nom pour l'en-tête. Aurais-tu cette gentillesse ?" },
          .successTexts = {
              "Splendid. I have already ordered five thousand sheets of paper with it. Please never change it again.",
              "Vorzüglich. Ich habe gleich 5.000 Bögen damit drucken lassen. Bitte ändere ihn nie wieder.",
              "Espléndido. Ya he encargado 5.000 hojas con él. Por favor, no lo cambies nunca.",
              "Splendide. J'ai déjà commandé 5 000 feuilles à ce nom. De grâce, n'en change plus jamais." },
          .tasks = { { "CreatedTeam", { "Found your club", "Gründe deinen Verein", "Funda tu club", "Fonde ton club" } } },
          .rewards = { { "standard_money", 1000 }, { "experience_points", 20 } }, .opensByItself = true },

        { .id = "sausage", .after = "name", .npc = "fan",
          .names = { "Hungry Fans", "Hungrige Fans", "Hinchas hambrientos", "Fans affamés" },
          .descriptions = {
              "Ninety minutes without a sausage? That's not football, that's a diet! Empty the till of the snack bar and open another one. I'm already queueing. At both.",
              "Neunzig Minuten ohne Wurst? Das ist kein Fußball, das ist eine Diät! Leere die Kasse der Imbissbude und mach noch eine auf. Ich stehe schon an. An beiden.",
              "¿Noventa minutos sin una salchicha? ¡Eso no es fútbol, es una dieta! Vacía la caja del bar y abre otro. Ya estoy haciendo cola. En los dos.",
              "Quatre-vingt-dix minutes sans saucisse ? Ce n'est pas du football, c'est un régime ! Vide la caisse de la buvette et ouvres-en une autre. Je fais déjà la queue. Aux deux." },
          .successTexts = {
              "Two sausages, two hands. Whoever planned this club is a genius!",
              "Zwei Würste, zwei Hände. Wer diesen Verein plant, ist ein Genie!",
              "Dos salchichas, dos manos. ¡Quien planea este club es un genio!",
              "Deux saucisses, deux mains. La personne qui dirige ce club est un génie !" },
          .tasks = { { "CollectedMoney", { "Collect money from a building", "Hol Geld aus einem Gebäude ab", "Recoge el dinero de un edificio", "Récolte l'argent d'un bâtiment" } },
                     { "BuiltSnackBar", { "Build another snack bar beside a road", "Bau noch eine Imbissbude direkt am Weg",
                       "Construye otro bar pegado a un camino", "Construis une autre buvette au bord d'un chemin" } } },
          .rewards = { { "standard_money", 1200 }, { "experience_points", 50 } } },

        { .id = "eleven", .after = "name", .npc = "trainer",
          .names = { "Eleven Friends", "Elf Freunde", "Once amigos", "Onze amis" },
          .descriptions = {
              "Twenty-odd players, eleven shirts! Have a look at your squad and tell me who plays. And please: one in goal. We tried two once. They are still arguing.",
              "Über zwanzig Leute, elf Trikots! Sieh dir deinen Kader an und sag mir, wer spielt. Und bitte nur eine Person ins Tor. Wir hatten mal zwei. Die streiten noch heute.",
              "¡Veintitantos jugadores y once camisetas! Mira tu plantilla y dime quién juega. Y en la portería, una sola persona: una vez pusimos dos y todavía discuten.",
              "Plus de vingt joueurs, onze maillots ! Regarde ton effectif et dis-moi qui joue. Et une seule personne au but : une fois, il y en a eu deux, la dispute dure encore." },
          .successTexts = {
              "That's a team! Half of them even know where the other goal is. For the other half I've got you a training ground. It's in your stock.",
              "Das ist eine Mannschaft! Die Hälfte weiß sogar, wo das andere Tor steht. Für die andere Hälfte habe ich dir einen Trainingsplatz besorgt. Er liegt im Lager.",
              "¡Eso es un equipo! La mitad hasta sabe dónde está la otra portería. Para la otra mitad te he conseguido un campo de entrenamiento. Está en tu almacén.",
              "Ça, c'est une équipe ! La moitié sait même où est l'autre but. Pour l'autre moitié, je t'ai trouvé un terrain d'entraînement. Il est dans ta réserve." },
          .tasks = { { "ViewSquad", { "Look at your squad", "Sieh dir deinen Kader an", "Mira tu plantilla", "Regarde ton effectif" } },
                     { "SavedLineUp", { "Save a line-up", "Speichere eine Aufstellung", "Guarda una alineación", "Enregistre une composition" } } },
          .rewards = { { "items", { "training_ground" } }, { "experience_points", 50 } } },

        { .id = "green", .after = "sausage", .npc = "groundskeeper",
          .names = { "Something Green", "Etwas Grünes", "Algo verde", "Un peu de vert" },
          .descriptions = {
              "Concrete, concrete, sausages. There used to be trees here! Plant three things that grow. Then come up close and be quiet: that rustling is the grass saying thank you.",
              "Beton, Beton, Würste. Hier standen mal Bäume! Pflanz drei Dinge, die wachsen. Dann komm ganz nah heran und sei still: Das Rascheln ist der Rasen, der danke sagt.",
              "Cemento, cemento, salchichas. ¡Aquí había árboles! Planta tres cosas que crezcan. Luego acércate y calla: ese susurro es el césped que da las gracias.",
              "Du béton, du béton, des saucisses. Ici, il y avait des arbres ! Plante trois choses qui poussent. Puis approche-toi sans bruit : ce murmure, c'est le gazon qui dit merci." },
          .successTexts = {
              "Hm. Not bad. Here, a fountain. It was in my way. But whoever steps on my lawn with studs gets a letter.",
              "Hm. Nicht schlecht. Hier, ein Brunnen. Der stand mir im Weg. Aber wer mit Stollen auf meinen Rasen tritt, bekommt einen Brief.",
              "Hum. No está mal. Toma, una fuente. Me estorbaba. Pero quien pise mi césped con tacos recibirá una carta.",
              "Hum. Pas mal. Tiens, une fontaine. Elle me gênait. Mais qui marche sur mon gazon avec des crampons recevra une lettre." },
          .tasks = { { "Planted", { "Plant trees or flowers", "Pflanze Bäume oder Blumen", "Planta árboles o flores", "Plante des arbres ou des fleurs" }, 3 },
                     { "ZoomIn", { "Look at your grounds from up close", "Sieh dir dein Gelände von Nahem an", "Mira tus terrenos de cerca", "Regarde ton domaine de près" } } },
          .rewards = { { "items", { "fountain" } }, { "standard_money", 500 }, { "experience_points", 50 } }, .premiumToSkip = 5 },

        { .id = "print", .after = "sausage", .npc = "manager",
          .names = { "The Small Print", "Das Kleingedruckte", "La letra pequeña", "Les petits caractères" },
          .descriptions = {
              "A player without a contract is a passer-by in shorts. Please buy some contracts before one of them walks off with the ball. It was expensive, I have the receipt.",
              "Wer ohne Vertrag spielt, geht nur in kurzen Hosen vorbei. Bitte kauf ein paar Verträge, bevor noch jemand mit dem Ball verschwindet. Er war teuer, ich habe die Quittung.",
              "Un jugador sin contrato es un transeúnte en pantalón corto. Compra contratos antes de que alguien se vaya con el balón. Fue caro, tengo el recibo.",
              "Un joueur sans contrat est un passant en short. Achète quelques contrats avant que quelqu'un ne parte avec le ballon. Il a coûté cher, j'ai le reçu." },
          .successTexts = {
              "Signed, stamped, copied, and the copies copied. What a delightful evening.",
              "Unterschrieben, gestempelt, kopiert, und die Kopien kopiert. Was für ein herrlicher Abend.",
              "Firmado, sellado, copiado, y copiadas las copias. Qué velada tan deliciosa.",
              "Signé, tamponné, copié, et les copies copiées. Quelle délicieuse soirée." },
          .tasks = { { "BoughtContracts", { "Buy a package of contracts in the shop", "Kauf im Shop ein Paket Verträge", "Compra un paquete de contratos en la tienda", "Achète un pack de contrats à la boutique" } } },
          .rewards = { { "premium_money", 10 }, { "experience_points", 40 } }, .premiumToSkip = 5, .uuid = "5243f8c0a8f9b7.61542765" },

        { .id = "sweat", .after = "eleven", .npc = "trainer",
          .names = { "First the Sweat", "Erst der Schweiß", "Primero el sudor", "D'abord la sueur" },
          .descriptions = {
              "The training ground is in the stock, at the end of the shop. Put it next to a road, let the paint dry and drag some faces onto an exercise. I'll bring the whistle.",
              "Der Trainingsplatz liegt im Lager, ganz am Ende des Shops. Stell ihn an einen Weg, lass die Farbe trocknen und zieh ein paar Gesichter auf eine Übung. Ich bringe die Pfeife mit.",
              "El campo de entrenamiento está en el almacén, al final de la tienda. Ponlo junto a un camino, deja secar la pintura y arrastra unas caras a un ejercicio. Yo llevo el silbato.",
              "Le terrain d'entraînement est dans la réserve, au bout de la boutique. Pose-le près d'un chemin, laisse sécher la peinture et glisse des visages sur un exercice. J'apporte le sifflet." },
          .successTexts = {
              "Did you see that? Nobody fell over! Well, hardly anybody. And those who did, did it with style.",
              "Hast du das gesehen? Niemand ist hingefallen! Na ja, fast niemand. Und wenn, dann mit Stil.",
              "¿Has visto? ¡Nadie se ha caído! Bueno, casi nadie. Y quien se cayó, lo hizo con estilo.",
              "Tu as vu ? Personne n'est tombé ! Enfin, presque personne. Et toujours avec style." },
          .tasks = { { "BuiltTrainingGround", { "Build a training ground", "Bau einen Trainingsplatz", "Construye un campo de entrenamiento", "Construis un terrain d'entraînement" } },
                     { "StartedTraining", { "Start a training session", "Starte ein Training", "Empieza un entrenamiento", "Lance un entraînement" } } },
          .rewards = { { "standard_money", 800 }, { "premium_money", 5 }, { "experience_points", 60 } } },

        { .id = "rules", .after = "eleven", .npc = "security_female",
          .names = { "Rule Number One", "Regel Nummer eins", "Regla número uno", "Règle numéro un" },
          .descriptions = {
              "Rule one: a club plays in a league. Rule two: no running. Rule three: except on the pitch. Register for the next season, then read the table. Start at the bottom, that's where you are.",
              "Regel eins: Ein Verein spielt in einer Liga. Regel zwei: Rennen verboten. Regel drei: außer auf dem Platz. Melde dich zur nächsten Saison an, dann lies die Tabelle. Fang unten an, da stehst du.",
              "Regla uno: un club juega en una liga. Regla dos: no correr. Regla tres: salvo en el campo. Inscríbete en la próxima temporada y lee la clasificación. Empieza por abajo, ahí estás.",
              "Règle un : un club joue dans une ligue. Règle deux : ne pas courir. Règle trois : sauf sur le terrain. Inscris-toi à la prochaine saison, puis lis le classement. Par le bas, c'est là que tu es." },
          .successTexts = {
              "Registration checked and found correct. I have rarely seen such tidy handwriting. Carry on.",
              "Anmeldung geprüft und für richtig befunden. So eine ordentliche Handschrift sehe ich selten. Weitermachen.",
              "Inscripción revisada y correcta. Pocas veces he visto una letra tan pulcra. Continúa.",
              "Inscription vérifiée, rien à signaler. J'ai rarement vu une écriture aussi soignée. Continue." },
          .tasks = { { "JoinedSeason", { "Join the next season", "Melde dich zur nächsten Saison an", "Apúntate a la próxima temporada", "Inscris-toi à la prochaine saison" } },
                     { "ViewLeagueTable", { "Read the league table in the club magazine", "Lies die Tabelle im Vereinsmagazin", "Lee la clasificación en la revista del club", "Lis le classement dans le magazine du club" } } },
          .rewards = { { "standard_money", 1000 }, { "contracts", 20 }, { "experience_points", 80 } } },

        { .id = "headline", .after = "rules", .npc = "reporter",
          .names = { "The First Headline", "Die erste Schlagzeile", "El primer titular", "Le premier gros titre" },
          .descriptions = {
              "Nina Flash, Velmora Mirror! My boss wants a match, the printer wants a result and I want a scandal. Visit a club, tap one of its stands to challenge it, and take your gift home.",
              "Nina Flash, Velmora-Spiegelei! Die Redaktion will ein Spiel, die Druckerei ein Ergebnis und ich einen Skandal. Besuch einen Verein, tippe auf eine Tribüne, fordere ihn heraus und nimm dein Geschenk mit.",
              "¡Nina Flash, El Espejo de Velmora! La redacción quiere un partido, la imprenta un resultado y yo un escándalo. Visita un club, toca una grada para retarlo y llévate tu regalo.",
              "Nina Flash, Le Miroir de Velmora ! La rédaction veut un match, l'imprimeur un résultat et moi un scandale. Va voir un club, touche une tribune pour le défier et emporte ton cadeau." },
          .successTexts = {
              "“Sensation on the village pitch!” Nobody will check. Here, I found this under the press box. It sticks a little.",
              "„Sensation auf dem Dorfplatz!“ Das prüft niemand nach. Hier, das lag unter der Pressetribüne. Es klebt ein bisschen.",
              "«¡Sensación en el campo del pueblo!» Nadie lo comprobará. Toma, estaba debajo de la tribuna de prensa. Está un poco pegajoso.",
              "« Sensation sur le terrain du village ! » Personne ne vérifiera. Tiens, c'était sous la tribune de presse. Ça colle un peu." },
          .tasks = { { "ArrangedMatch", { "Challenge a club to a friendly", "Fordere einen Verein zum Freundschaftsspiel heraus", "Reta a un club a un amistoso", "Défie un club en match amical" } },
                     { "CollectedGift", { "Collect the gift after a match", "Hol nach einem Spiel das Geschenk ab", "Recoge el regalo después de un partido", "Récupère le cadeau après un match" } } },
          .rewards = { { "loot_items", { "laces", "bottle" } }, { "contracts", 15 }, { "experience_points", 60 } } },

        { .id = "sleeve", .after = "headline", .npc = "fan",
          .names = { "A Trick up the Sleeve", "Ein Ass im Stutzen", "Un as en la media", "Un atout dans la chaussette" },
          .descriptions = {
              "Laces and a bottle: rubbish for some, an action card for others! Put together what you've found. My grandma once won a cup with a scarf and a bad temper.",
              "Schnürsenkel und eine Flasche: für manche Müll, für andere eine Aktionskarte! Mach was draus. Meine Oma hat mal mit einem Schal und schlechter Laune einen Pokal gewonnen.",
              "Cordones y una botella: basura para unos, ¡una carta de acción para otros! Junta lo que has encontrado. Mi abuela ganó una copa con una bufanda y muy mal genio.",
              "Des lacets et une gourde : un rebut pour les uns, une carte d'action pour les autres ! Assemble tes trouvailles. Ma grand-mère a gagné une coupe avec une écharpe et sa mauvaise humeur." },
          .successTexts = {
              "Feel that? Still warm! Play it when it really matters. Or when grandma is watching.",
              "Fühl mal, noch ganz warm! Spiel sie, wenn es wirklich zählt. Oder wenn Oma zusieht.",
              "¿Lo notas? ¡Aún está caliente! Juégala cuando de verdad importe. O cuando mire la abuela.",
              "Touche : encore chaude ! Joue-la quand ça compte vraiment. Ou quand grand-mère regarde." },
          .tasks = { { "CraftedCard", { "Make an action card", "Stell eine Aktionskarte her", "Crea una carta de acción", "Fabrique une carte d'action" } } },
          .rewards = { { "standard_money", 600 }, { "premium_money", 5 }, { "experience_points", 60 } }, .premiumToSkip = 8 },

        { .id = "velvet", .after = "headline", .npc = "agent",
          .names = { "A Foot like Velvet", "Ein Fuß wie Samt", "Un pie de terciopelo", "Un pied de velours" },
          .descriptions = {
              "My friend! A left foot like velvet, one careful owner, hardly any rain. Have a look round the transfer market and buy. If you don't, my children will cry. Well, my parrot.",
              "Da bist du ja! Ein linker Fuß wie Samt, aus erster Hand, kaum Regen gesehen. Schau dich auf dem Transfermarkt um und schlag zu. Sonst weinen meine Kinder. Na gut, mein Papagei.",
              "¡Qué alegría verte! Un pie izquierdo de terciopelo, un solo dueño, casi sin lluvia. Date una vuelta por el mercado y compra. Si no, llorarán mis hijos. Bueno, mi loro.",
              "Quelle joie ! Un pied gauche de velours, première main, presque jamais de pluie. Fais un tour au marché des transferts et achète. Sinon mes enfants pleureront. Enfin, mon perroquet." },
          .successTexts = {
              "You won't regret it! And if you do, my line is always engaged. Here's your share of my share.",
              "Das wirst du nicht bereuen! Und wenn doch: Bei mir ist immer besetzt. Hier, dein Anteil an meinem Anteil.",
              "¡No te arrepentirás! Y si te arrepientes, mi teléfono siempre comunica. Toma, tu parte de mi parte.",
              "Tu ne le regretteras pas ! Et sinon, ma ligne est toujours occupée. Tiens, ta part de ma part." },
          .tasks = { { "BoughtPlayer", { "Buy a player on the transfer market", "Kauf jemanden auf dem Transfermarkt", "Ficha a un jugador en el mercado", "Achète un joueur sur le marché des transferts" } } },
          .rewards = { { "standard_money", 1500 }, { "experience_points", 70 } }, .premiumToSkip = 8 },

        { .id = "expert", .after = "velvet", .npc = "reporter",
          .names = { "Ask an Expert", "Frag den Profi", "La voz de la experiencia", "L'avis d'expert" },
          .descriptions = {
              "Everybody knows better, so prove it! Visit a friend, step into the office there and bet on a match. Not on one of your own: I'd have to write about it.",
              "Alle wissen es besser, also beweis es! Besuch einen Freund, geh dort ins Büro und wette auf ein Spiel. Nicht auf ein eigenes: Darüber müsste ich schreiben.",
              "Todo el mundo sabe más, ¡demuéstralo! Visita a un amigo, entra en su oficina y apuesta en un partido. No en uno tuyo: tendría que publicarlo.",
              "Tout le monde s'y connaît mieux, alors prouve-le ! Rends visite à un ami, entre dans son bureau et parie sur un match. Pas sur un des tiens : je devrais en parler." },
          .successTexts = {
              "“Mystery expert amazes town!” Right or wrong, it's printed. And next? New seasons, higher leagues, more ground to build on. I'm keeping the front page free for you!",
              "„Geheimnisvolle Stimme verblüfft die Stadt!“ Richtig oder falsch, es ist gedruckt. Und jetzt? Neue Saisons, höhere Ligen, mehr Gelände zum Bauen. Ich halte dir die Titelseite frei!",
              "«¡Una voz misteriosa asombra a la ciudad!» Cierto o no, ya está impreso. ¿Y ahora? Nuevas temporadas, ligas más altas, más terreno para construir. ¡Te guardo la portada!",
              "« Une voix mystérieuse étonne la ville ! » Vrai ou faux, c'est imprimé. Et maintenant ? De nouvelles saisons, des ligues plus relevées, un domaine plus grand. Je te garde la une !" },
          .tasks = { { "PlacedBet", { "Bet on another club's match", "Wette auf ein Spiel anderer Vereine", "Apuesta en un partido de otros clubes", "Parie sur un match des autres" } } },
          .rewards = { { "standard_money", 2000 }, { "premium_money", 15 }, { "experience_points", 100 } }, .premiumToSkip = 10 },
    };
    // To balance rewards, the sums over all eleven quests help: 8600 standard money, 35 premium
    // money, 35 contracts and 640 experience points. "green", "print", "sweat", "sleeve" and
    // "expert" have no successor, so a quest can be added behind them without moving another. The
    // returned reference stays valid as long as the program runs.
    return all;
}
// clang-format on
