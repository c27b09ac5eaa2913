package server;

import java.util.ArrayList;
import java.util.List;
import java.util.Map;

/** What the player owns, wherever in his document it stands: the one way to pay and the one way to gain. */
final class Stock
{
    private record Place(String object, String key)
    {
    }

    private static final Map<Integer, Place> PLACES = Map.ofEntries(
        Map.entry(Goods.WOOD, new Place("resource", "wood")),
        Map.entry(Goods.STONE, new Place("resource", "stone")),
        Map.entry(Goods.IRON, new Place("resource", "iron")),
        Map.entry(Goods.FOOD, new Place("resource", "food")),
        Map.entry(Goods.SILVER, new Place("resource", "silver")),
        Map.entry(Goods.GOLD, new Place("user", "gold")),
        Map.entry(Goods.EXP, new Place("user", "exp")),
        Map.entry(Goods.POWER, new Place("playerInfo", "questpower")),
        Map.entry(Goods.HONOR, new Place("alliance", "accPoint")),
        Map.entry(Goods.ALLIANCE_POINT, new Place("alliance", "alliancepoint")),
        Map.entry(Goods.CHIP, new Place("resource", "chip")),
        Map.entry(Goods.DIAMOND, new Place("resource", "diamond")),
        Map.entry(Goods.DRAGON_FOOD, new Place("resource", "dragonFood")),
        Map.entry(Goods.DRAGON_GOLD, new Place("resource", "dragonGold")),
        Map.entry(Goods.WIN_POINT, new Place("assets", "winPoint")),
        Map.entry(Goods.CRYSTAL, new Place("user", "crystal")));

    private final Realm realm;

    Stock(Realm realm)
    {
        this.realm = realm;
    }

    Doc item(int id)
    {
        Doc item = realm.player().find("items", "itemId", id);
        if (item == null)
        {
            item = Doc.of("itemId", id, "count", 0, "uuid", "item-" + id);
            realm.player().list("items").add(item);
        }
        return item;
    }

    long owned(int type, int id)
    {
        return change(type, id, 0);
    }

    void pay(Goods cost)
    {
        for (Goods.Part part : cost.parts())
        {
            if (part.amount() < 0)
            {
                throw new Refusal(Refusal.IMPOSSIBLE);
            }
            if (owned(part.type(), part.id()) < part.amount())
            {
                throw new Refusal(switch (part.type())
                {
                    case Goods.GOLD -> Refusal.NO_GOLD;
                    case Goods.ITEM -> Refusal.NO_ITEMS;
                    default -> Refusal.NO_RESOURCES;
                });
            }
        }
        cost.parts().forEach(part -> change(part.type(), part.id(), -part.amount()));
    }

    List<Doc> grant(Goods goods)
    {
        List<Doc> rewards = new ArrayList<>();
        for (Goods.Part part : goods.parts())
        {
            if (part.type() == Goods.EQUIP)
            {
                for (int i = 0; i < part.amount(); i++)
                {
                    rewards.add(givePiece(part.id()));
                }
            }
            else
            {
                rewards.add(give(part));
            }
        }
        return rewards;
    }

    private Doc give(Goods.Part part)
    {
        long total = change(part.type(), part.id(), part.amount());
        if (part.type() == Goods.ITEM)
        {
            return Doc.of("type", Goods.ITEM, "value", item(part.id()).copy().set("rewardAdd", part.amount()));
        }
        return Doc.of("type", part.type(), "value", part.amount(), "total", total);
    }

    private Doc givePiece(int kind)
    {
        Doc piece = Doc.of("uuid", realm.newUuid("equip"), "itemId", kind, "on", 0);
        realm.player().list("equip").add(piece);
        return Doc.of("type", Goods.EQUIP, "value", piece.copy());
    }

    private long change(int type, int id, long amount)
    {
        if (type == Goods.ITEM)
        {
            return item(id).add("count", amount);
        }
        Place place = PLACES.get(type);
        if (place == null)
        {
            throw new IllegalArgumentException("the player has no amount of the type " + type);
        }
        return realm.player().doc(place.object).add(place.key, amount);
    }
}
