package server.handlers;

import java.util.ArrayList;
import java.util.HashMap;
import java.util.List;
import java.util.Map;
import server.Doc;
import server.Feature;
import server.Goods;

/** The exchange events. Each level of one has several offers, which come one after the other. */
public final class EventMarket extends Feature
{
    private static final class Market
    {
        int refreshes;
        final Map<Integer, Integer> turns = new HashMap<>();
    }

    private final Map<String, Market> markets = new HashMap<>();

    @Override
    protected void register()
    {
        onNewDay(() -> markets.values().forEach(market -> market.refreshes = 0));
        on("act.exchange", params -> Doc.of("exchange",
            List.of(params.text("ids").split("\\|")).stream().map(this::exchangeOf).toList()));
        on("act.ex.reward", params -> trade(params.text("id"), params.integer("type")));
        on("act.ex.flush", params -> refresh(params.text("actId")));
    }

    private Market market(String event)
    {
        found(player().find("activity", "id", event));
        return markets.computeIfAbsent(event, none -> new Market());
    }

    private Doc exchangeOf(String event)
    {
        Market market = market(event);
        List<Doc> levels = new ArrayList<>();
        for (int level = 1; level <= offers().size(); level++)
        {
            levels.add(offer(market, level));
        }
        return content().pick("exchangeId", "freeNum", "refreshCost").set("actId", event)
            .set("refresh", market.refreshes).set("info", levels);
    }

    private Doc content()
    {
        return data("events").doc("market");
    }

    @SuppressWarnings("unchecked")
    private List<List<Doc>> offers()
    {
        return (List<List<Doc>>) content().get("levels");
    }

    private Doc offer(Market market, int level)
    {
        List<Doc> all = offers().get(level - 1);
        Doc shown = all.get(market.turns.getOrDefault(level, 0) % all.size());
        return shown.copy().set("type", level).set("allReward", all.stream().map(one -> one.get("reward")).toList());
    }

    private Doc trade(String event, int level)
    {
        Market market = market(event);
        require(level >= 1 && level <= offers().size());
        Doc offer = offer(market, level);
        Goods cost = Goods.NONE;
        for (Object id : (List<?>) offer.get("id"))
        {
            cost = cost.and(Goods.item(Integer.parseInt(id.toString()), 1));
        }
        pay(cost);
        List<Doc> rewards = grant(Goods.promisedIn(offer.list("reward")).times(offer.integer("multiple")));
        market.turns.merge(level, 1, Integer::sum);
        return Doc.of("actId", event, "exchange", offer(market, level), "reward", rewards);
    }

    private Doc refresh(String event)
    {
        Market market = market(event);
        if (market.refreshes >= content().integer("freeNum"))
        {
            pay(Goods.gold(content().number("refreshCost")));
        }
        market.refreshes++;
        for (int level = 1; level <= offers().size(); level++)
        {
            market.turns.merge(level, 1, Integer::sum);
        }
        return Doc.of("flush", exchangeOf(event));
    }
}
