package server.handlers;

import java.time.Duration;
import java.util.ArrayList;
import java.util.List;
import java.util.Random;
import java.util.stream.DoubleStream;
import java.util.stream.IntStream;
import java.util.stream.Stream;
import server.Doc;
import server.Feature;
import server.Goods;
import server.Refusal;

/**
 * The player's pieces of equipment, which are the entries of his "equip", the forge that makes them and the materials
 * that they are made of. The last digit of a kind or a material is its colour, and the rest its family.
 */
public final class Equipment extends Feature implements Queues.Kind
{
    private static final int FORGING = 11;
    private static final int FORGE = 429000;
    private static final int CRYSTAL_SITE = 6;
    private static final int SCRAP = 201010; // the material of what was not forged
    private static final int BEST_COLOUR = 5;
    private static final int NEEDED_FOR_NEXT = 4;
    private static final int MOST_PROPERTIES = 4;
    private static final List<String> NEWS = List.of(
        "Mirela|0|1001013", "Bram|1|201033", "Ida|2|a golden chest", "Tomas|0|1001114", "Ida|1|201072");

    private final Random luck = new Random(1); // the same pieces in every run

    @Override
    protected void register()
    {
        on("equipment.create", this::forge);
        on("equip.q.finish", this::collect);
        on("equip.putOn", this::putOn);
        on("equip.takeOff", this::takeOff);
        on("equipment.break", this::breakDown);
        on("dragonshard.sell", this::sell);
        on("material.create", params -> params.has("equips") ? merge(params) : combine(params));
        on("ep.bc.info", params -> Doc.of("broadcast", new ArrayList<>(NEWS)));
        on("equip.scroll", params -> player().doc("mixedInfo").set("scrollEquip", params.integer("setting")).pick("scrollEquip"));
        feature(Queues.class).addKind(FORGING, this);
        onEffect(this::ofWornPieces);
        onNewPlayer(() -> {
            long power = player().list("equip").stream().filter(piece -> piece.integer("on") == 1)
                             .mapToLong(piece -> kindOf(piece).number("power")).sum();
            player().doc("playerInfo").set("equipPower", power);
        });
    }

    // For other features

    public Doc byUuid(String uuid)
    {
        return found(player().find("equip", "uuid", uuid));
    }

    private Doc kindOf(Doc piece)
    {
        return row(piece.text("itemId"));
    }

    /** One that is not worn. */
    private Doc inBag(String uuid)
    {
        Doc piece = byUuid(uuid);
        require(piece.integer("on") == 0);
        return piece;
    }

    // Forging

    /** The uuid is that of the piece that it uses up, or "". */
    private Doc forge(Doc params)
    {
        Doc kind = row(params.text("itemId"));
        require(kind.has("cost") && kind.has("time"));
        List<Integer> tools = numbers(params, "tools");
        requireMaterials(kind, tools);
        int baseLevel = kind.integer("son_equipment");
        Doc base = baseLevel > 0 ? inBag(params.text("uuid")) : null;
        require(base == null || List.of(baseLevel, kind.integer("level")).contains(kindOf(base).integer("level")));

        long[] price = kind.groups("cost").get(0);
        long cut = (long) (price[1] * figure("para2") / 100.0);
        Goods cost = Goods.of((int) price[0], price[1] - cut);
        Goods materials = tools.stream().map(id -> Goods.item(id, 1)).reduce(Goods.NONE, Goods::and);
        Duration time = Duration.ofSeconds(kind.integer("time") * 100 / (figure("para1") + 100));

        List<String> used = new ArrayList<>(tools.stream().map(String::valueOf).toList());
        int[] colours = new int[BEST_COLOUR + 1];
        tools.forEach(id -> colours[row(String.valueOf(id)).integer("color")]++);
        if (base != null)
        {
            used.add(0, base.text("itemId"));
            colours[kindOf(base).integer("color")] += weightOf(kindOf(base).integer("level"));
        }
        Doc job = Doc.of("itemId", kind.integer("id"), "cost", String.join("|", used), "color", draw(oddsFor(colours)));
        Doc queue = feature(Queues.class).start(FORGING, job, time, cost.and(materials),
                                                params.integer("gold") == 1);
        player().list("equip").remove(base);
        return Doc.of("queue", queue, "resource", resources(), "gold", gold());
    }

    /** A piece of a high level counts as several materials. */
    private int weightOf(int level)
    {
        return config("equip").groups("k10").stream()
            .filter(pair -> pair[0] == level)
            .mapToInt(pair -> (int) pair[1])
            .findFirst()
            .orElse(1);
    }

    private double[] figures(String key)
    {
        return Stream.of(config("equip").text(key).split("\\|")).mapToDouble(Double::parseDouble).toArray();
    }

    /** In percent, as the forge shows them: of how many of each colour go in, and the better ones by luck alone. */
    private double[] oddsFor(int[] colours)
    {
        double[] odds = figures("k2");
        double[] bonuses = figures("k9");
        int top = BEST_COLOUR;
        double rest = 100;
        while (top > 0 && colours[top] == 0)
        {
            rest -= odds[top--];
        }
        double bonus = 0;
        for (int colour = top; colour >= 0; colour--)
        {
            bonus += bonuses[top - colour];
            odds[colour] = colours[colour] + bonus * IntStream.rangeClosed(0, colour).map(lower -> colours[lower]).sum();
        }
        double total = DoubleStream.of(odds).limit(top + 1).sum();
        for (int colour = 0; colour <= top; colour++)
        {
            odds[colour] *= rest / total;
        }
        return odds;
    }

    private int draw(double[] odds)
    {
        double lot = luck.nextDouble() * 100;
        int colour = 0;
        while (colour < BEST_COLOUR && lot >= odds[colour])
        {
            lot -= odds[colour++];
        }
        return colour;
    }

    private long figure(String name)
    {
        return feature(Buildings.class).sumOf(FORGE, name);
    }

    private static List<Integer> numbers(Doc params, String key)
    {
        return params.get(key) instanceof List<?> list ? list.stream().map(one -> ((Number) one).intValue()).toList() : List.of();
    }

    /** One of each that the kind asks for, in any colour. */
    private static void requireMaterials(Doc kind, List<Integer> tools)
    {
        List<Long> needed = IntStream.rangeClosed(1, 4)
                                .filter(number -> kind.has("material" + number))
                                .mapToObj(number -> kind.groups("material" + number).get(0)[0] / 10)
                                .toList();
        require(needed.equals(tools.stream().map(id -> (long) id / 10).toList()), Refusal.NO_ITEMS);
    }

    private Doc collect(Doc params)
    {
        Doc job = feature(Queues.class).collect(feature(Queues.class).byUuid(params.text("qUUID")));
        return job.doc("piece").pick("uuid", "itemId");
    }

    @Override
    public boolean waitsForCollection()
    {
        return true;
    }

    @Override
    public void finish(Doc job)
    {
        int best = job.integer("itemId");
        job.set("piece", give(best - best % 10 + job.integer("color")));
    }

    private Doc give(int kind)
    {
        return grant(Goods.of(Goods.EQUIP, kind, 1)).get(0).doc("value");
    }

    // Wearing

    private Doc putOn(Doc params)
    {
        if (byUuid(params.text("uuid")).integer("on") == 1) // he has missed that he wears it
        {
            return new Doc();
        }
        Doc piece = inBag(params.text("uuid"));
        require(user().integer("level") >= kindOf(piece).integer("level"));
        String site = kindOf(piece).text("site");
        player().list("equip").stream().filter(one -> kindOf(one).text("site").equals(site)).forEach(one -> wear(one, false));
        wear(piece, true);
        return new Doc();
    }

    private Doc takeOff(Doc params)
    {
        wear(byUuid(params.text("uuid")), false);
        return new Doc();
    }

    private void wear(Doc piece, boolean on)
    {
        if ((piece.integer("on") == 1) != on)
        {
            piece.set("on", on ? 1 : 0);
            player().doc("playerInfo").add("equipPower", on ? kindOf(piece).number("power") : -kindOf(piece).number("power"));
        }
    }

    private double ofWornPieces(int effect)
    {
        return player().list("equip").stream()
            .filter(piece -> piece.integer("on") == 1)
            .mapToDouble(piece -> kindOf(piece).integer("site") == CRYSTAL_SITE ? ofCrystal(piece, effect) : ofKind(kindOf(piece), effect))
            .sum();
    }

    private static double ofKind(Doc kind, int effect)
    {
        return IntStream.rangeClosed(1, MOST_PROPERTIES)
            .filter(property -> List.of(kind.text("para" + property).split("\\|")).contains(String.valueOf(effect)))
            .mapToDouble(property -> kind.real("num" + property))
            .sum();
    }

    /** The kind's own properties, and those of the piece: "effect@effect,value,name|...". */
    private double ofCrystal(Doc piece, int effect)
    {
        String[] effects = kindOf(piece).text("para1").split("\\|");
        String[] values = kindOf(piece).text("num1").split("\\|");
        double sum = 0;
        for (int i = 0; i < Math.min(effects.length, values.length); i++)
        {
            sum += share(effects[i], values[i], effect);
        }
        for (String rolled : piece.text("extraProperty").split("\\|"))
        {
            String[] fields = rolled.split(",");
            sum += fields.length == 3 ? share(fields[0], fields[1], effect) : 0;
        }
        return sum;
    }

    private static double share(String effects, String value, int effect)
    {
        return List.of(effects.split("@")).contains(String.valueOf(effect)) ? Double.parseDouble(value) : 0;
    }

    // Breaking down, selling and combining

    /** Gives the fewest that the game has promised, in the piece's colour. */
    private Doc breakDown(Doc params)
    {
        Doc piece = inBag(params.text("uuid"));
        Doc kind = kindOf(piece);
        int family = kind.has("material1") ? (int) kind.groups("material1").get(0)[0] : SCRAP;
        int material = family + kind.integer("color");
        player().list("equip").remove(piece);
        grant(Goods.item(material, kind.integer("break_down")));
        return Doc.of("goods", new ArrayList<>(List.of(item(material))));
    }

    private Doc sell(Doc params)
    {
        Doc piece = inBag(params.text("uuid"));
        require(kindOf(piece).integer("site") == CRYSTAL_SITE);
        player().list("equip").remove(piece);
        grant(Goods.of(Goods.CRYSTAL, kindOf(piece).number("cost")));
        return Doc.of("crystal", owned(Goods.CRYSTAL));
    }

    private Doc combine(Doc params)
    {
        Doc material = row(params.text("material"));
        int id = material.integer("id");
        require(material.integer("color") < BEST_COLOUR);
        row(id + 1);
        pay(Goods.item(id, NEEDED_FOR_NEXT));
        grant(Goods.item(id + 1, 1));
        return Doc.of("dec", item(id), "add", item(id + 1));
    }

    /** Pieces of one kind. */
    private Doc merge(Doc params)
    {
        List<Doc> pieces = List.of(params.text("equips").split(",")).stream().distinct().map(this::inBag).toList();
        Doc kind = kindOf(pieces.get(0));
        require(pieces.size() == NEEDED_FOR_NEXT && kind.integer("color") < BEST_COLOUR);
        require(pieces.stream().allMatch(piece -> piece.integer("itemId") == kind.integer("id")));
        row(kind.integer("id") + 1);
        player().list("equip").removeAll(pieces);
        return Doc.of("equipAdd", new ArrayList<>(List.of(give(kind.integer("id") + 1))));
    }
}
