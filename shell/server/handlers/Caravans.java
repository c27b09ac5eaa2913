package server.handlers;

import java.time.Duration;
import server.Doc;
import server.Feature;
import server.Goods;

/** An ally sends resources, after a lost battle for the player's city. */
public final class Caravans extends Feature
{
    static final int TRADE = 3; // as a march, and to the watch tower

    private static final Duration LOADING = Duration.ofMinutes(1);
    private static final Duration WAY = Duration.ofMinutes(2);
    private static final int LOAD_BY_LEVEL = 1000; // of wood, and of food

    private long departure; // 0 when none is due

    @Override
    protected void register()
    {
        happens("caravan", params -> send());
        onLeisure(() -> {
            // It waits for a ruined city to be rebuilt, and for a lord who is at war in another kingdom.
            boolean isRuined = city() == 0;
            if (departure != 0 && now() >= departure && !isRuined && !feature(ServerWars.class).isAway())
            {
                departure = 0;
                letHappen("caravan");
            }
        });
    }

    /** The player's city has fallen. */
    void sendSoon()
    {
        departure = now() + LOADING.toMillis();
    }

    private void send()
    {
        Doc ally = feature(Allies.class).anybody();
        Doc alliance = feature(Alliances.class).own();
        long amount = (long) LOAD_BY_LEVEL * castleLevel();
        Goods load = Goods.of(Goods.WOOD, amount).and(Goods.of(Goods.FOOD, amount));
        Doc city = ally.pick("uid", "pic").setAll(Doc.of("i", ally.integer("pointId"), "o", ally.text("name"), "asn",
                                                         alliance.text("abbr"), "ai", alliance.text("uid")));
        OthersMarches marches = feature(OthersMarches.class);
        Doc march = marches.send(TRADE, city, marches.ownCity(), WAY, new Doc(), carts -> arrive(carts, load));
        marches.announce(march, Doc.of("type", TRADE, "level", ally.integer("mainCityLv"), "tradeRes", Battles.listed(load)));
    }

    private void arrive(Doc march, Goods load)
    {
        if (march.integer("dp") == city())
        {
            grant(load);
            push("push.city.refresh", resources());
            feature(Mails.class).deliver(Doc.of("type", Mails.RESOURCE_HELP, "fromName", march.text("o"), "pic",
                                                march.text("pic"), "traderAlliance", march.text("asn"), "pointId",
                                                march.integer("sp"), "reward", Battles.listed(load)));
        }
        feature(OthersMarches.class).sendHome(march);
    }
}
