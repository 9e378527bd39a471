/*
 * Supplies the first names for bots; the manager draws from its own copy and leaves this table as
 * it is.
 */
#pragma once

namespace battle::server {

// Each name should stand here once. The manager erases just the entry that it draws, so a double
// would let two bots share a name.
inline constexpr const char* BotNames[] = {
    "Anya",   "Arthit", "Beam",  "Benji", "Bram",  "Bua",  "Cake", "Chai",   "Cleo",  "Dao",
    "Dexter", "Earth",  "Elsie", "Fah",   "Felix", "Fern", "Finn", "Film",   "Gift",  "Golf",
    "Gwen",   "Hana",   "Hugo",  "Ice",   "Indy",  "Iris", "Jade", "Jasper", "Jay",   "Joy",
    "Juno",   "Kai",    "Kaew",  "Kit",   "Kwan",  "Lek",  "Leo",  "Lila",   "Luca",  "Mali",
    "Mango",  "Max",    "May",   "Mek",   "Milo",  "Mint", "Mook", "Nam",    "Nat",   "Nico",
    "Nina",   "Noon",   "Oak",   "Oat",   "Olive", "Otto", "Pang", "Pat",    "Pear",  "Peach",
    "Pim",    "Ploy",   "Pond",  "Poppy", "Quinn", "Rain", "Remy", "Rosie",  "Ruby",  "Sai",
    "Sam",    "Sky",    "Som",   "Sunny", "Tan",   "Tarn", "Tess", "Theo",   "Toby",  "Ton",
    "Uma",    "Una",    "Vee",   "Vera",  "Win",   "Wren", "Xan",  "Yada",   "Yok",   "Yuki",
    "Zara",   "Zeke",   "Zoe",   "Bell",  "Champ", "Dew",  "Gus",  "Ivy",    "Lotus", "Nok"};

}  // namespace battle::server
