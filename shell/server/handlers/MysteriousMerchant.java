package server.handlers;

import java.time.Duration;
import java.util.List;
import server.Doc;
import server.Feature;
import server.Goods;

/** He stays for two hours and is away for one, unless the player sends him off or calls him. */
public final class MysteriousMerchant extends Feature
{
    private static final String SETTINGS = "700000";
    private static final int AWAY = 1;
    private static final int PRESENT = 2;
    private static final Duration STAY = Duration.ofHours(2);
    private static final Duration ABSENCE = Duration.ofHours(1);

    private boolean isPresent;
    private long until;
    private int banishes;

    @Override
    protected void register()
    {
        on("mysterious.get.info", params -> params.pick("type").set("mysterious", state()).set("banishCnt", banishes));
        on("mysterious.buy.item", this::buy);
        on("mysterious.banish", this::banishOrCall);
    }

    private void comeOrGo()
    {
        isPresent = !isPresent;
        until = now() + (isPresent ? STAY : ABSENCE).toMillis();
    }

    private Doc state()
    {
        if (until <= now())
        {
            comeOrGo();
        }
        return Doc.of("traderType", 1, "state", isPresent ? PRESENT : AWAY, "buyTime", 0, "endTime", until / 1000,
                      "sellIds", isPresent ? String.join(",", offers()) : "");
    }

    private List<String> offers()
    {
        return rows("mysterious").stream().map(row -> row.text("id")).filter(id -> !id.equals(SETTINGS)).toList();
    }

    private Doc buy(Doc params)
    {
        require(state().integer("state") == PRESENT && offers().contains(params.text("itemId")));
        Doc offer = row(params.text("itemId"));

        pay(Goods.gold(offer.number("price")));
        grant(Goods.item(offer.integer("itemId"), offer.number("num")));
        return Doc.of("buyId", offer.text("id"), "remainGold", gold(), "item", item(offer.integer("itemId")));
    }

    private Doc banishOrCall(Doc params)
    {
        boolean calls = params.integer("type") == 1;
        require(calls != (state().integer("state") == PRESENT));
        if (!calls)
        {
            Doc settings = row(SETTINGS);
            pay(Goods.gold(Math.max(banishes + 1 - settings.number("freeCnt"), 0) * settings.number("factor")));
            banishes++;
        }
        else
        {
            pay(goldForTime(Duration.ofMillis(until - now())));
        }
        comeOrGo();
        return state().set("banishCnt", banishes).set("remainGold", gold());
    }
}
