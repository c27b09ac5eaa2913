package server.handlers;

import java.util.HashMap;
import java.util.Map;
import server.Doc;
import server.Feature;
import server.Goods;

/** The alliances' shops: who may adds to the stock for the alliance's points, and members buy from it for their own. */
public final class AllianceShop extends Feature
{
    private static final int RANKS = 7100;
    private static final String NO_RIGHT = "115828";
    private static final String TOO_FEW_POINTS = "115827";
    private static final String TOO_LITTLE_CONTRIBUTION = "115826";

    private final Map<String, Doc> stocks = new HashMap<>(); // by alliance, then by item

    @Override
    protected void register()
    {
        on("al.shop.show", params -> {
            Doc reply = Doc.of("alliancePoint", alliance().number("alliancepoint"));
            stock().forEach((id, count) -> reply.list("goods").add(Doc.of("goodsId", id, "count", count)));
            return reply;
        });
        on("al.shop.buy.al", this::addToStock);
        on("al.shop.buy.usr", this::buy);
    }

    private Doc alliance()
    {
        return feature(Alliances.class).own();
    }

    private Doc stock()
    {
        return stocks.computeIfAbsent(alliance().text("uid"), uid -> data("alliance").doc("shopStock"));
    }

    private long priceOf(Doc params)
    {
        long price = row(params.text("goodsId")).number("price_all");
        require(price > 0 && params.integer("num") > 0);
        return price * params.integer("num");
    }

    private Doc addToStock(Doc params)
    {
        String id = params.text("goodsId");
        long price = priceOf(params);
        require(row(RANKS + alliance().integer("rank")).integer("allianceshop") == 1, NO_RIGHT);
        require(alliance().number("alliancepoint") >= price, TOO_FEW_POINTS);
        alliance().add("alliancepoint", -price);
        stock().add(id, params.integer("num"));
        return Doc.of("goodsId", id, "num", stock().number(id), "alliancePoint", alliance().number("alliancepoint"));
    }

    private Doc buy(Doc params)
    {
        String id = params.text("goodsId");
        long price = priceOf(params);
        int count = params.integer("num");
        boolean isUnlimited = row(id).integer("onsale") == 1;
        require(alliance().number("accPoint") >= price, TOO_LITTLE_CONTRIBUTION);
        require(isUnlimited || stock().number(id) >= count);
        alliance().add("accPoint", -price);
        if (!isUnlimited)
        {
            stock().add(id, -count);
        }
        grant(Goods.item(Integer.parseInt(id), count));
        return Doc.of("num", isUnlimited ? -1 : stock().number(id), "point", alliance().number("accPoint"), "goods",
                      item(Integer.parseInt(id)).copy());
    }
}
