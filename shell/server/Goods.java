package server;

import java.util.ArrayList;
import java.util.List;
import java.util.Map;
import java.util.stream.Stream;

/** What something costs or brings: Goods.gold(20).and(Goods.item(200201, 3)).times(count). */
public record Goods(List<Part> parts)
{
    // The game's types of reward.
    public static final int WOOD = 0;
    public static final int STONE = 1;
    public static final int IRON = 2;
    public static final int FOOD = 3;
    public static final int SILVER = 4;
    public static final int GOLD = 5;
    public static final int EXP = 6;
    public static final int ITEM = 7;
    public static final int POWER = 9;
    public static final int HONOR = 10;
    public static final int ALLIANCE_POINT = 11;
    public static final int CHIP = 12;
    public static final int DIAMOND = 13;
    public static final int EQUIP = 14;
    public static final int DRAGON_FOOD = 15;
    public static final int DRAGON_GOLD = 16;
    public static final int WIN_POINT = 18;
    public static final int CRYSTAL = 19;

    /** The keys of the types from WOOD to SILVER. */
    public static final List<String> RESOURCES = List.of("wood", "stone", "iron", "food", "silver");
    public static final Goods NONE = new Goods(List.of());

    private static final Map<String, Integer> NAMES = Map.ofEntries(
        Map.entry("wood", WOOD), Map.entry("stone", STONE), Map.entry("iron", IRON), Map.entry("food", FOOD),
        Map.entry("silver", SILVER), Map.entry("gold", GOLD), Map.entry("exp", EXP), Map.entry("goods", ITEM),
        Map.entry("power", POWER), Map.entry("honor", HONOR), Map.entry("alliance_point", ALLIANCE_POINT),
        Map.entry("chip", CHIP), Map.entry("diamond", DIAMOND), Map.entry("equip", EQUIP),
        Map.entry("dragonFood", DRAGON_FOOD), Map.entry("dragonGold", DRAGON_GOLD), Map.entry("crystal", CRYSTAL));

    /** The id is that of an item or a piece of equipment, else 0. */
    public record Part(int type, int id, long amount)
    {
    }

    public static Goods of(int type, int id, long amount)
    {
        return amount == 0 ? NONE : new Goods(List.of(new Part(type, id, amount)));
    }

    public static Goods of(int type, long amount)
    {
        return of(type, 0, amount);
    }

    public static Goods gold(long amount)
    {
        return of(GOLD, amount);
    }

    public static Goods item(int id, long count)
    {
        return of(ITEM, id, count);
    }

    /** The "wood", "stone", "iron", "food" and "silver" of a row or a record. */
    public static Goods resourcesOf(Doc row)
    {
        Goods all = NONE;
        for (int type = WOOD; type <= SILVER; type++)
        {
            all = all.and(of(type, row.number(RESOURCES.get(type))));
        }
        return all;
    }

    /** "goods,200201,5|wood,0,2000"; a type may also be its number. */
    public static Goods parse(String text)
    {
        Goods all = NONE;
        for (String part : text.isEmpty() ? new String[0] : text.split("\\|"))
        {
            String[] fields = part.split(",");
            int type = NAMES.containsKey(fields[0]) ? NAMES.get(fields[0]) : Integer.parseInt(fields[0]);
            all = all.and(of(type, Integer.parseInt(fields[1]), Long.parseLong(fields[2])));
        }
        return all;
    }

    /** The other way round, as the game reads it. */
    public String text()
    {
        return String.join("|", parts.stream().map(part -> nameOf(part.type) + "," + part.id + "," + part.amount).toList());
    }

    private static String nameOf(int type)
    {
        return NAMES.entrySet().stream().filter(name -> name.getValue() == type).findFirst().orElseThrow().getKey();
    }

    /** What a quest or an event promises: [{"type": 0, "value": 2000}, {"type": 7, "value": {"id": ..., "num": 2}}]. */
    public static Goods promisedIn(List<Doc> rewards)
    {
        Goods all = NONE;
        for (Doc reward : rewards)
        {
            int type = reward.integer("type");
            all = all.and(reward.get("value") instanceof Doc thing ? of(type, thing.integer("id"), thing.number("num"))
                                                                   : of(type, reward.number("value")));
        }
        return all;
    }

    /** The other way round. */
    public List<Doc> promise()
    {
        List<Doc> rewards = new ArrayList<>();
        for (Part part : parts)
        {
            Object value = part.id == 0 ? part.amount : Doc.of("id", part.id, "num", part.amount);
            rewards.add(Doc.of("type", part.type, "value", value));
        }
        return rewards;
    }

    /** Parts of one kind become one. */
    public Goods and(Goods more)
    {
        List<Part> all = new ArrayList<>(parts);
        for (Part part : more.parts)
        {
            Part like = all.stream().filter(one -> one.type == part.type && one.id == part.id).findFirst().orElse(null);
            if (like == null)
            {
                all.add(part);
            }
            else
            {
                all.set(all.indexOf(like), new Part(part.type, part.id, like.amount + part.amount));
            }
        }
        return new Goods(List.copyOf(all));
    }

    /** Rounds down. */
    public Goods times(double factor)
    {
        Stream<Goods> each = parts.stream().map(part -> of(part.type, part.id, (long) (part.amount * factor)));
        return each.reduce(NONE, Goods::and);
    }
}
