#include "SmallTalk.h"

#include <map>

namespace poker::server {

// Each line suits women and men.
const SmallTalk& smallTalk(std::string_view locale) {
    static const std::map<std::string_view, SmallTalk> languages{
        {"en",
         {{"Hi! Good luck :)", "Hello, nice to meet you =d"},
          {"You think so? ;)", ":rofl:", "Let the cards decide :chip:", "That’s what they all say :p",
           ":ok:", "Tell me more, I’m all ears"},
          {"What a hand! =o", "My cards don’t like me today :(", "Coffee, anybody? (mug)",
           "Next time I go all-in B=|", "Good luck, everybody (h)"}}},
        {"de",
         {{"Hallo! Viel Glück :)", "Hi, schön, dich kennenzulernen =d"},
          {"Meinst du? ;)", ":rofl:", "Das entscheiden die Karten :chip:", "Das sagen sie alle :p",
           ":ok:", "Erzähl weiter, ich bin ganz Ohr"},
          {"Was für ein Blatt! =o", "Heute mögen mich die Karten nicht :(", "Möchte jemand Kaffee? (mug)",
           "Beim nächsten Mal setze ich alles B=|", "Viel Glück euch allen (h)"}}},
        {"es",
         {{"¡Hola! Buena suerte :)", "¡Hola, mucho gusto! =d"},
          {"¿Tú crees? ;)", ":rofl:", "Que decidan las cartas :chip:", "Eso dicen todos :p",
           ":ok:", "Cuéntame más, te escucho"},
          {"¡Menuda mano! =o", "Hoy las cartas no me quieren :(", "¿Alguien quiere café? (mug)",
           "La próxima vez voy con todo B=|", "Suerte a todos (h)"}}},
        {"fr",
         {{"Salut ! Bonne chance :)", "Bonjour, ça fait plaisir =d"},
          {"Tu crois ? ;)", ":rofl:", "Les cartes décideront :chip:", "Ils disent tous ça :p",
           ":ok:", "Raconte, ça m’intéresse"},
          {"Quelle main ! =o", "Les cartes ne m’aiment pas aujourd’hui :(", "Un café, quelqu’un ? (mug)",
           "La prochaine fois, je fais tapis B=|", "Bonne chance à tous (h)"}}},
        {"it",
         {{"Ciao! Buona fortuna :)", "Ciao, piacere di conoscerti =d"},
          {"Dici? ;)", ":rofl:", "Decidono le carte :chip:", "Dicono tutti così :p",
           ":ok:", "Racconta, ti ascolto"},
          {"Che mano! =o", "Oggi le carte non mi vogliono bene :(", "Qualcuno vuole un caffè? (mug)",
           "La prossima volta punto tutto B=|", "Buona fortuna a tutti (h)"}}},
        {"ru",
         {{"Привет! Удачи :)", "Привет, приятно познакомиться =d"},
          {"Думаешь? ;)", ":rofl:", "Карты покажут :chip:", "Все так говорят :p",
           ":ok:", "Рассказывай, я слушаю"},
          {"Вот это карты! =o", "Карты меня сегодня не любят :(", "Кому кофе? (mug)",
           "В следующий раз иду ва-банк B=|", "Всем удачи (h)"}}},
        {"tr",
         {{"Selam! Bol şans :)", "Merhaba, tanıştığımıza sevindim =d"},
          {"Öyle mi dersin? ;)", ":rofl:", "Kararı kartlar verir :chip:", "Herkes öyle diyor :p",
           ":ok:", "Anlat, seni dinliyorum"},
          {"Ne el ama! =o", "Kartlar bugün beni sevmiyor :(", "Kahve isteyen var mı? (mug)",
           "Bir dahakine hepsini basıyorum B=|", "Herkese bol şans (h)"}}},
    };
    const auto found = languages.find(locale.substr(0, 2));
    return found == languages.end() ? languages.at("en") : found->second;
}

} // namespace poker::server
