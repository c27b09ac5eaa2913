package server.handlers;

import java.time.Duration;
import java.util.ArrayList;
import java.util.List;
import java.util.function.Predicate;
import server.Doc;
import server.Feature;
import server.Goods;
import server.Refusal;

/** Using, buying and composing items. A feature says with onUse() what its own items do. */
public final class Items extends Feature
{
    public static final int SPEED_UP = 2; // an item's "type"
    public static final int RESOURCE = 3;
    public static final int STATUS = 4;
    public static final int CHEST = 5;

    private static final String CANNOT_BE_USED = "104928";
    private static final String ROLLED = "69,1.5,119913|121,2,119914"; // no luck here: effect, value, name

    public interface Use
    {
        /** Gives the reply's "itemEffectObj". The items are taken afterwards, unless this refuses. */
        Doc apply(Doc row, long count, Doc params);
    }

    private record Rule(Predicate<Doc> fits, Use use)
    {
    }

    private final List<Rule> rules = new ArrayList<>();
    private Doc bargains;

    @Override
    protected void register()
    {
        on("item.use", this::use);
        on("item.compose", this::compose);
        on("item.buy", this::buy);
        on("hot.item.get", params -> bargains);
        on("hot.item.buy", this::buyBargain);
        on("crystal.buy", this::buyGear);
        onNewPlayer(() -> {
            bargains = data("items").pick("hotItem");
            // The game needs the uuid of an item that it composes itself.
            rows("goods").forEach(row -> item(row.integer("id")));
            data("items").list("recipes").forEach(recipe -> item(recipe.integer("itemId")).setAll(recipe));
        });
    }

    // For other features

    /** For the items whose row fits, in place of what their type would do. */
    public void onUse(Predicate<Doc> fits, Use use)
    {
        rules.add(new Rule(fits, use));
    }

    public Doc byUuid(String uuid)
    {
        return found(player().find("items", "uuid", uuid));
    }

    /** Whatever the player uses is also a task of the day. */
    void spend(int id, long count)
    {
        pay(Goods.item(id, count));
        feature(DailyActivity.class).countAs("item.use");
    }

    /** One of them, or its price in gold; answers whether he had one. */
    boolean spendOrBuy(int id)
    {
        boolean isOwned = item(id).integer("count") > 0;
        if (isOwned)
        {
            spend(id, 1);
        }
        else
        {
            pay(Goods.gold(row(id).number("price")));
        }
        return isOwned;
    }

    public static Duration timeSavedBy(Doc row)
    {
        require(row.integer("type") == SPEED_UP, CANNOT_BE_USED);
        return Duration.ofSeconds(row.groups("para").get(0)[2]);
    }

    // Using

    private Doc use(Doc params)
    {
        Doc item = byUuid(params.text("uuid"));
        Doc row = row(item.text("itemId"));
        long count = params.number("num");
        require(count > 0 && count <= item.number("count"), Refusal.NO_ITEMS);

        Use use = rules.stream().filter(rule -> rule.fits.test(row)).map(Rule::use).findFirst().orElse(this::useByType);
        Doc effects = use.apply(row, count, params);
        pay(Goods.item(item.integer("itemId"), count));
        return item.pick("itemId", "count").set("itemEffectObj", effects);
    }

    /** What none of these is, is only used up: the game spends items that way on a building. */
    private Doc useByType(Doc row, long count, Doc params)
    {
        switch (row.integer("type"))
        {
        case RESOURCE:
            grant(Goods.of(row.integer("type2"), row.number("para") * count));
            push("push.city.refresh", resources());
            return new Doc();
        case STATUS:
            return feature(Statuses.class).begin(row.integer("para"));
        case CHEST:
            return Doc.of("reward", grant(contentOf(row).times(count)), "remainCrystal", owned(Goods.CRYSTAL));
        default:
            return new Doc();
        }
    }

    /** What the game's table does not give away stands in the server's data. */
    private Goods contentOf(Doc chest)
    {
        Goods content = Goods.parse(data("items").doc("chests").text(chest.text("id")));
        for (long[] item : chest.groups("para"))
        {
            content = content.and(Goods.item((int) item[0], item[1]));
        }
        return content;
    }

    /** A part tells the whole, all its parts and how many of each. */
    private Doc compose(Doc params)
    {
        Doc part = item(params.integer("itemId"));
        List<long[]> ids = part.groups("para2");
        List<long[]> counts = part.groups("para3");
        require(!ids.isEmpty() && ids.size() == counts.size(), CANNOT_BE_USED);

        Goods parts = Goods.NONE;
        for (int i = 0; i < ids.size(); i++)
        {
            parts = parts.and(Goods.item((int) ids.get(i)[0], counts.get(i)[0]));
        }
        pay(parts);
        grant(Goods.item(part.integer("para1"), 1));
        return new Doc();
    }

    // Buying

    /** A bundle of "sales" is cheaper than as many that the player has counted out as a batch. */
    private Doc buy(Doc params)
    {
        Doc row = row(params.text("itemId"));
        long count = params.number("num");
        // A material has no price in the store, but one in the workshop.
        long price = (row.has("make") ? row.groups("make").get(2)[0] : row.number("price")) * count;
        for (long[] bundle : row.groups("sales"))
        {
            if (bundle[0] == count && params.integer("batch") == 0)
            {
                price = bundle[1];
            }
        }
        return sell(row.integer("id"), count, price);
    }

    private Doc buyBargain(Doc params)
    {
        Doc bargain = found(bargains.find("hotItem", "itemId", params.text("itemId")));
        long count = params.number("num");
        require(count <= bargain.number("num"));

        Doc reply = sell(bargain.integer("itemId"), count, bargain.number("price") * count);
        bargain.add("num", -count);
        return reply.set("hotItem", bargain);
    }

    private Doc sell(int id, long count, long price)
    {
        require(count > 0 && price > 0);
        pay(Goods.gold(price));
        grant(Goods.item(id, count));
        return Doc.of("item", item(id), "remainGold", gold());
    }

    private Doc buyGear(Doc params)
    {
        Doc offer = row(params.text("itemId"));
        require(offer.integer("price_crystal") > 0);
        pay(Goods.of(Goods.CRYSTAL, offer.integer("price_crystal")));
        String uuid = grant(Goods.of(Goods.EQUIP, offer.integer("para"), 1)).get(0).doc("value").text("uuid");
        Doc piece = player().find("equip", "uuid", uuid).set("extraProperty", ROLLED);
        return Doc.of("dragonShard", piece.copy(), "remainCrystal", owned(Goods.CRYSTAL));
    }
}
