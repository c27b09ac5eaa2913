package server.handlers;

import java.util.List;
import server.Doc;
import server.Feature;
import server.Goods;

/** He shows his lists of offers in turn: the next one each day, or for gold. */
public final class TravellingMerchant extends Feature
{
    private static final int LAST_RESOURCE = 8; // a higher id is an item's

    private Doc stall = new Doc();
    private int turn;

    @Override
    protected void register()
    {
        on("hot.item.v2.get", params -> stall.isEmpty() ? restock() : stall);
        on("hot.item.refresh", this::refresh);
        on("hot.item.v2.buy", this::buy);
        onNewDay(() -> stall = new Doc());
    }

    private Doc restock()
    {
        Doc wares = data("store");
        List<Doc> lists = wares.list("lists");
        stall = wares.pick("goldCost", "bestItem").setAll(lists.get(turn++ % lists.size()));
        return stall.set("refreshTime", player().number("tomorrow") * 1000);
    }

    private Doc refresh(Doc params)
    {
        pay(Goods.gold(data("store").number("goldCost")));
        return restock().copy().set("remainGold", gold());
    }

    private Doc buy(Doc params)
    {
        Doc offer = found(stall.find("hotItem", "itemId", params.text("itemId")));
        int id = offer.integer("itemId");
        require(offer.number("num") > 0);

        pay(goodsOf(offer.integer("priceType"), offer.number("price")));
        grant(goodsOf(id, offer.number("itemNum")));
        offer.add("num", -1);
        Doc reply = Doc.of("hotItem", offer, "remainGold", gold(), "resource", resources());
        return id > LAST_RESOURCE ? reply.set("item", item(id)) : reply;
    }

    private static Goods goodsOf(int id, long amount)
    {
        return id > LAST_RESOURCE ? Goods.item(id, amount) : Goods.of(id, amount);
    }
}
