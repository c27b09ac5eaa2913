package server.handlers;

import java.util.ArrayList;
import java.util.Comparator;
import java.util.HashMap;
import java.util.LinkedHashMap;
import java.util.List;
import java.util.Map;
import java.util.SplittableRandom;
import java.util.function.BiConsumer;
import java.util.function.IntFunction;
import server.Doc;
import server.Json;

/**
 * What stands on the tiles of the kingdoms. Most of it follows from a tile's place; the surroundings of the player's
 * first city are in "data/world.json". A thing is written as the game gets it: "i" its tile, "t" its kind.
 */
public final class WorldMap extends MapFeature
{
    public static final int SIDE = 1201;
    public static final int CENTRE = 600;

    // Kinds
    public static final int EMPTY = 0;
    public static final int CITY = 1;
    public static final int CAMP = 2;
    public static final int FIELD = 3;
    public static final int MONSTER_CAMP = 6;
    public static final int MONSTER = 9;
    public static final int THRONE = 10;
    public static final int FORTRESS = 14;
    public static final int BOSS = 15;

    private static final String STRANGERS_UID = "lord-"; // and his tile

    private static final int COVERED = 7; // a tile under a large thing, told only for the border on it
    private static final List<Integer> LARGE = List.of(CITY, MONSTER_CAMP, 12, FORTRESS, BOSS, 18, 21);
    private static final int THRONE_REACH = 2; // of its paved square
    private static final int CENTRE_ZONE = 26;
    private static final long DAY = 86_400;

    // The game's window round a tile, in half tiles of the screen
    private static final int WINDOW_ACROSS = 12;
    private static final int WINDOW_UP = 29;
    private static final int THINGS_IN_PIECE = 100; // a text of the protocol has a limited length

    private final List<BiConsumer<Doc, Doc>> areaHooks = new ArrayList<>();
    /** By kingdom and main tile; may be empty land. */
    private final Map<Integer, Map<Integer, Doc>> placedIn = new HashMap<>();
    private Doc content;

    @Override
    protected void register()
    {
        onNewPlayer(() -> content = data("world"));
        onLogIn(data -> placed()); // from then on he knows it, wherever he goes
        on("world.get", this::area);
        on("world.leave", params -> new Doc());
    }

    // For other features. Without a kingdom it is the player's own.

    /** It covers four tiles. */
    static boolean isLarge(Doc thing)
    {
        return LARGE.contains(thing.integer("t"));
    }

    public static int indexOf(int x, int y)
    {
        return x < 0 || y < 0 || x >= SIDE || y >= SIDE ? 0 : 1 + x + y * SIDE;
    }

    public static int xOf(int index)
    {
        return (index - 1) % SIDE;
    }

    public static int yOf(int index)
    {
        return (index - 1) / SIDE;
    }

    /** There a fire eats a city's wall within minutes. */
    static boolean isInCentreZone(int index)
    {
        return fromThrone(index) <= CENTRE_ZONE;
    }

    /** A copy of what stands on the tile or covers it; "i" is its main tile. Empty land has the kind 0. */
    public Doc tile(int index)
    {
        return tile(kingdom(), index);
    }

    public Doc tile(int kingdom, int index)
    {
        Doc thing = covering(index, main -> thingAt(kingdom, main));
        return thing == null ? emptyLand(index) : name(thing.copy());
    }

    /** Who has a city here: "uid", "name", "pic", "allianceId" and "abbr". Null for the player and everybody else. */
    Doc lord(String uid)
    {
        Doc city = cityOf(uid) != 0                            ? tile(cityOf(uid))
                   : uid.matches(STRANGERS_UID + "\\d{1,7}") ? tile(Integer.parseInt(uid.substring(STRANGERS_UID.length())))
                                                             : content.find("landmarks", "uid", uid);
        return city == null || !city.text("uid").equals(uid)
            ? null
            : city.pick("uid", "pic").setAll(
                  Doc.of("name", city.text("o"), "allianceId", city.text("ai"), "abbr", city.text("asn")));
    }

    /** A stranger's name ends with his tile. Null when nobody here has it. */
    Doc strangerNamed(String name)
    {
        boolean hasTile = name.matches(".* [0-9A-Z]{1,4}");
        Doc lord = hasTile ? lord(STRANGERS_UID + Integer.parseInt(name.substring(name.lastIndexOf(' ') + 1), 36)) : null;
        return lord != null && lord.text("name").equals(name) ? lord : null;
    }

    /** Members may have given their alliance another name, tag or flag. */
    private Doc name(Doc thing)
    {
        String own = user().text("allianceId");
        Doc alliance = player().doc("alliance");
        if (!own.isEmpty() && thing.text("ai").equals(own))
        {
            thing.setAll(Doc.of("afn", alliance.text("alliancename"), "asn", alliance.text("abbr"),
                                "aic", alliance.text("icon")));
        }
        if (!own.isEmpty() && thing.text("taid").equals(own))
        {
            thing.setAll(Doc.of("tname", alliance.text("alliancename"), "tabbr", alliance.text("abbr"),
                                "ticon", alliance.text("icon")));
        }
        return thing;
    }

    /** What a tile of the home kingdom knows of the territory that it lies in: "taid", "tname" ...; empty outside. */
    public Doc ground(int index)
    {
        return ground(kingdom(), index);
    }

    /** Puts a thing in place of the one at its "i": put(tile(index).set("v", left)). The game is not told. */
    public void put(Doc thing)
    {
        placed().put(thing.integer("i"), thing.copy());
    }

    /** Takes away what stands on the tile or covers it. */
    public void clear(int index)
    {
        put(emptyLand(tile(index).integer("i")));
    }

    /** The landmark that stood there in the beginning, unless the place is taken. */
    void putBack(int index)
    {
        if (tile(index).integer("t") == EMPTY && hasRoomForCity(index))
        {
            put(found(landmarks().get(index)));
        }
    }

    /** What stood there at first is there again, unless somebody has taken the place. */
    void growAgain(int index)
    {
        if (tile(index).integer("t") == EMPTY)
        {
            placed().remove(index);
            Doc landmark = landmarks().get(index);
            if (landmark != null)
            {
                put(landmark);
            }
        }
    }

    /** Somebody else's, to a main tile where a city could stand. */
    void moveCity(Doc city, int place)
    {
        clear(city.integer("i"));
        put(city.copy().set("i", place));
    }

    /** Owners are told apart by their names. */
    void rename(String owner, String newName)
    {
        placed().values().stream().filter(thing -> thing.text("o").equals(owner)).forEach(thing -> thing.set("o", newName));
    }

    /** The main tile of that player's city, as far as it is a landmark or has moved; else 0. */
    int cityOf(String uid)
    {
        return placed().values().stream()
            .filter(thing -> thing.integer("t") == CITY && thing.text("uid").equals(uid))
            .mapToInt(thing -> thing.integer("i")).findFirst().orElse(0);
    }

    /** What there is of a kind up to so many tiles round the player's city, which is left out; the nearest first. */
    public List<Doc> near(int kind, int reach)
    {
        List<Doc> found = new ArrayList<>();
        for (int distance = 1; distance <= reach; distance++)
        {
            for (int x = -distance; x <= distance; x++)
            {
                for (int y = -distance; y <= distance; y += Math.abs(x) == distance ? 1 : 2 * distance)
                {
                    int index = indexOf(xOf(city()) + x, yOf(city()) + y);
                    Doc thing = index == 0 ? new Doc() : tile(index);
                    if (thing.integer("i") == index && thing.integer("t") == kind)
                    {
                        found.add(thing);
                    }
                }
            }
        }
        return found;
    }

    /** Whether the tile and those left of it and above it are open land, or under the player's own city. */
    public boolean hasRoomForCity(int index)
    {
        return index >= 1 && index <= SIDE * SIDE && squareOf(index).stream().allMatch(
            each -> isOpenLand(each) && (tile(each).integer("t") == EMPTY || tile(each).integer("i") == city()));
    }

    /** Adds to each reply to "world.get", such as the marches in "m"; it gets the parameters and the reply. */
    public void onArea(BiConsumer<Doc, Doc> complete)
    {
        areaHooks.add(complete);
    }

    // An area

    private Doc area(Doc params)
    {
        int kingdom = params.integer("serverId");
        int centre = indexOf(params.integer("x"), params.integer("y"));
        require(centre != 0);
        Map<Integer, Doc> things = new LinkedHashMap<>();
        for (int index : params.integer("type") == 0 ? windowRound(centre) : List.of(centre))
        {
            Doc thing = tile(kingdom, index);
            if (thing.integer("i") != index)
            {
                things.put(index, Doc.of("i", index, "t", COVERED).setAll(ground(kingdom, index)));
            }
            things.put(thing.integer("i"), thing.setAll(ground(kingdom, thing.integer("i"))));
            String office = thing.integer("t") == CITY ? feature(Kingdom.class).officeOf(thing.text("uid")) : "";
            if (!office.isEmpty())
            {
                thing.set("officer", office);
            }
        }
        List<Doc> told = things.values().stream()
            .filter(thing -> thing.has("taid") || !isFiller(thing) || things.size() == 1)
            .sorted(Comparator.comparing(thing -> !isFiller(thing))) // a large thing overwrites what it covers
            .toList();

        List<String> pieces = new ArrayList<>();
        for (int i = 0; i < told.size(); i += THINGS_IN_PIECE)
        {
            pieces.add(Json.write(told.subList(i, Math.min(i + THINGS_IN_PIECE, told.size()))));
        }
        Doc reply = params.pick("timeStamp", "x", "y", "serverId").set("points", pieces);
        areaHooks.forEach(hook -> hook.accept(params, reply));
        return reply;
    }

    private static boolean isFiller(Doc thing)
    {
        return thing.integer("t") == EMPTY || thing.integer("t") == COVERED;
    }

    private static List<Integer> windowRound(int centre)
    {
        List<Integer> tiles = new ArrayList<>();
        for (int down = -WINDOW_UP; down <= WINDOW_UP; down++)
        {
            for (int across = -WINDOW_ACROSS + Math.abs(down) % 2; across <= WINDOW_ACROSS; across += 2)
            {
                tiles.add(indexOf(xOf(centre) + (down + across) / 2, yOf(centre) + (down - across) / 2));
            }
        }
        tiles.removeIf(index -> index == 0);
        return tiles;
    }

    /** The territory that the tile lies in: the square round a fortress. */
    private Doc ground(int kingdom, int index)
    {
        for (Doc fortress : placed(kingdom).values())
        {
            if (fortress.integer("t") != FORTRESS)
            {
                continue;
            }
            int last = fortress.integer("trange") - 1;
            int x = xOf(index) - xOf(fortress.integer("i")) + (last + 1) / 2;
            int y = yOf(index) - yOf(fortress.integer("i")) + (last + 1) / 2;
            if (x >= 0 && y >= 0 && x <= last && y <= last)
            {
                String name = index == fortress.integer("i") ? "1" : "0";
                String sides = (x == 0 ? "l" : "") + (x == last ? "r" : "") + (y == 0 ? "t" : "") + (y == last ? "b" : "");
                return name(fortress.pick("taid", "tid", "tname", "tabbr", "ticon", "tactive"))
                    .set("tdirection", sides.isEmpty() ? name : name + "_" + sides);
            }
        }
        return new Doc();
    }

    // What stands where

    private static Doc emptyLand(int index)
    {
        return Doc.of("i", index, "t", EMPTY);
    }

    /** The tiles of a large thing; 0 for one off the map. */
    private static List<Integer> squareOf(int main)
    {
        int x = xOf(main);
        int y = yOf(main);
        return List.of(main, indexOf(x - 1, y), indexOf(x, y - 1), indexOf(x - 1, y - 1));
    }

    /** Of the things that the source knows by their main tiles, the one on this tile; else null. */
    private static Doc covering(int index, IntFunction<Doc> source)
    {
        int x = xOf(index);
        int y = yOf(index);
        if (fromThrone(index) <= 1)
        {
            return Doc.of("i", indexOf(CENTRE, CENTRE), "t", THRONE);
        }
        for (int main : List.of(index, indexOf(x + 1, y), indexOf(x, y + 1), indexOf(x + 1, y + 1)))
        {
            Doc thing = main == 0 ? null : source.apply(main);
            if (thing != null && (main == index ? thing.integer("t") != EMPTY : isLarge(thing)))
            {
                return thing;
            }
        }
        return null;
    }

    private Doc placedAt(int kingdom, int main)
    {
        return kingdom == kingdom() && main == city() ? ownCity() : placed(kingdom).get(main);
    }

    private Doc thingAt(int kingdom, int main)
    {
        Doc placed = placedAt(kingdom, main);
        if (placed != null)
        {
            return placed;
        }
        Doc thing = isKnown(kingdom) && isNearFirstCity(main) ? null : grow(kingdom, main);
        if (thing == null)
        {
            return null;
        }
        List<Integer> tiles = isLarge(thing) ? squareOf(main) : List.of(main);
        boolean fits = tiles.stream().allMatch(
            index -> isOpenLand(index) && covering(index, each -> placedAt(kingdom, each)) == null);
        return fits ? thing : null;
    }

    private static int fromThrone(int index)
    {
        return Math.max(Math.abs(xOf(index) - CENTRE), Math.abs(yOf(index) - CENTRE));
    }

    private boolean isOpenLand(int index)
    {
        return index != 0 && terrain().isOpen(index) && fromThrone(index) > THRONE_REACH;
    }

    private boolean isNearFirstCity(int index)
    {
        Doc clearing = content.doc("clearing");
        return Math.max(Math.abs(xOf(index) - clearing.integer("x")), Math.abs(yOf(index) - clearing.integer("y")))
            <= clearing.integer("reach");
    }

    /** In the player's kingdom, which is another one while he is at war. */
    private Map<Integer, Doc> placed()
    {
        return placed(kingdom());
    }

    /** Others have no landmarks until he lives there. */
    private Map<Integer, Doc> placed(int kingdom)
    {
        return isKnown(kingdom) ? placedIn.computeIfAbsent(kingdom, each -> landmarks()) : Map.of();
    }

    private boolean isKnown(int kingdom)
    {
        return kingdom == kingdom() || placedIn.containsKey(kingdom);
    }

    private Map<Integer, Doc> landmarks()
    {
        Map<Integer, Doc> landmarks = new HashMap<>();
        List<Doc> all = new ArrayList<>(data("world").list("landmarks"));
        all.addAll(feature(ServerWars.class).neighbours());
        for (Doc landmark : all)
        {
            int index = indexOf(landmark.integer("x"), landmark.integer("y"));
            Doc thing = landmark.copy().set("i", index);
            thing.keySet().removeAll(List.of("x", "y"));
            boolean comesAndGoes = List.of(FIELD, MONSTER_CAMP, MONSTER, BOSS).contains(thing.integer("t"));
            landmarks.put(index, comesAndGoes ? lasting(thing) : thing);
        }
        return landmarks;
    }

    private Doc ownCity()
    {
        Doc user = user();
        Doc city = Doc.of("i", city(), "t", CITY, "o", user.text("name"), "l", castleLevel())
            .setAll(user.pick("uid", "pic", "flag", "officer"))
            .set("ft", player().doc("world").number("ft") / 1000)
            .set("pt", feature(Statuses.class).shieldEnd() / 1000)
            .set("winNum", feature(ServerWars.class).streak())
            .setAll(feature(Statuses.class).look());
        if (isMember())
        {
            city.set("ai", user.text("allianceId"));
        }
        return city;
    }

    // Things that follow from their place

    /** Each square of 2 x 2 tiles has at most one. Null when its main tile is another. */
    private Doc grow(int kingdom, int index)
    {
        int x = xOf(index);
        int y = yOf(index);
        SplittableRandom chance = new SplittableRandom(((long) kingdom * SIDE + y / 2) * SIDE + x / 2);
        int lot = chance.nextInt(100);
        boolean isLarge = lot < 8;
        int corner = isLarge ? 3 : chance.nextInt(4);
        if (lot >= 44 || corner != x % 2 + y % 2 * 2)
        {
            return null;
        }
        int level = Math.max(1, 6 - fromThrone(index) / 100 - chance.nextInt(3)); // the land is richer near the throne
        if (lot < 7)
        {
            return stranger(index, level * 3 + chance.nextInt(5), chance);
        }
        if (isLarge)
        {
            return lasting(Doc.of("i", index, "t", MONSTER_CAMP));
        }
        return lasting(lot < 32 ? field(index, level, chance) : monster(index, level));
    }

    private Doc stranger(int index, int level, SplittableRandom chance)
    {
        List<Doc> lords = content.list("lords");
        List<Doc> alliances = content.list("alliances");
        Doc lord = lords.get(chance.nextInt(lords.size()));
        // The game tells owners apart by their names.
        String name = lord.text("o") + Integer.toString(index, 36).toUpperCase();
        return Doc.of("i", index, "t", CITY, "l", level, "uid", STRANGERS_UID + index, "o", name)
            .setAll(lord.pick("pic", "flag"))
            .setAll(alliances.get(chance.nextInt(alliances.size())))
            .set("pt", chance.nextInt(6) == 0 ? now() / 1000 + DAY : 0);
    }

    private Doc field(int index, int level, SplittableRandom chance)
    {
        Doc kind = content.list("fields").get(chance.nextInt(content.list("fields").size()));
        return Doc.of("i", index, "t", FIELD, "t1", kind.text("t1"), "l", level, "v", kind.number("v") * level);
    }

    private Doc monster(int index, int level)
    {
        return Doc.of("i", index, "t", MONSTER, "t1", String.valueOf(content.integer("firstMonster") + level - 1))
            .set("mchp", 100)
            .set("mmhp", 100);
    }

    /** Fields and monsters come and go on a real server; these stay for as long as anybody plays. */
    private Doc lasting(Doc thing)
    {
        return thing.set("st", now() / 1000 - DAY).set("rt", now() / 1000 + DAY);
    }
}
