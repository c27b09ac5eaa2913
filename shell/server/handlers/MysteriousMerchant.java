package server.handlers;

import java.time.Duration;
import java.util.List;
import server.Doc;
import server.Feature;
import server.Goods;

/** He stays for two hours and is away for one, unless the player buys, sends him off or calls him. */
public final class MysteriousMerchant extends Feature
{
    private static final String SETTINGS = "700000";
    private static final int OFFERS = 4;
    private static final int AWAY = 1;
    private static final int PRESENT = 2;
    private static final Duration STAY = Duration.ofHours(2);
    private static final Duration ABSENCE = Duration.ofHours(1);

    private boolean isPresent;
    private long until;
    private int banishes;
    private int visits;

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
        visits += isPresent ? 1 : 0;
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

    /** Each visit brings the table's next ones. */
    private List<String> offers()
    {
        List<String> all = rows("mysterious").stream().map(row -> row.text("id")).filter(id -> !id.equals(SETTINGS)).toList();
        int first = Math.max(visits - 1, 0) * OFFERS % all.size();
        return all.subList(first, Math.min(first + OFFERS, all.size()));
    }

    private Doc buy(Doc params)
    {
        require(state().integer("state") == PRESENT && offers().contains(params.text("itemId")));
        Doc offer = row(params.text("itemId"));

        pay(Goods.gold(offer.number("price")));
        grant(Goods.item(offer.integer("itemId"), offer.number("num")));
        comeOrGo();
        return Doc.of("buyId", offer.text("id"), "remainGold", gold(), "item", item(offer.integer("itemId")),
                      "mysterious", state());
    }

    private Doc banishOrCall(Doc params)
    {
        boolean calls = params.integer("type") == 1;
        boolean isHere = state().integer("state") == PRESENT;
        if (calls != isHere) // else he has come or gone by himself
        {
            pay(calls ? goldForTime(Duration.ofMillis(until - now())) : Goods.gold(priceToBanish()));
            banishes += calls ? 0 : 1;
            comeOrGo();
        }
        return state().set("banishCnt", banishes).set("remainGold", gold());
    }

    /** Each time after the free ones is dearer. */
    private long priceToBanish()
    {
        Doc settings = row(SETTINGS);
        long paid = banishes - settings.number("freeCnt");
        return paid < 0 ? 0 : (paid + 1) * (settings.number("factor") + paid);
    }
}
