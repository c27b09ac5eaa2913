package server.handlers;

import java.time.Duration;
import server.Doc;
import server.Feature;
import server.Goods;

/** Stamina comes back with time; a few times a day it can be bought, or asked of the alliance. */
public final class Stamina extends Feature
{
    private static final int RECOVERY_BONUS = 106;
    private static final int DRAUGHT = 13; // the "type2" of its items
    private static final int PURCHASES_A_DAY = 3;
    private static final int PRICE = 40; // less than the same in items
    private static final int PURCHASED = 50;
    private static final int REQUESTS_A_DAY = 2;
    private static final int GIVEN = 10;
    private static final Duration ALLY_TAKES = Duration.ofSeconds(20);
    private static final String TOO_LITTLE = "E100119";
    private static final String NO_MORE_TODAY = "115493";
    private static final String STILL_WAITING = "115494";

    private int purchases;
    private int requests;
    private boolean waitsForHelp;

    @Override
    protected void register()
    {
        onLogIn(data -> data.doc("world").setAll(change(0)));
        onNewDay(() -> purchases = requests = 0);
        on("stamina.info.get", this::offers);
        on("stamina.buy", this::buy);
        on("request.alliance.help", this::askAllies);
        feature(Items.class).onUse(row -> row.integer("type") == Items.RESOURCE && row.integer("type2") == DRAUGHT,
                                   (row, count, params) -> change(row.number("para") * count));
    }

    /** Refuses when there is too little; tells "stamina" and "lastStaminaTime". */
    Doc spend(long amount)
    {
        require(recover().number("stamina") >= amount, TOO_LITTLE);
        return change(-amount);
    }

    /** Up to the most that a player can have; tells the same. */
    Doc change(long amount)
    {
        Doc world = recover();
        world.set("stamina", Math.min(world.number("stamina") + amount, most()));
        return world.pick("stamina", "lastStaminaTime");
    }

    private long most()
    {
        return player().doc("dataConfig").number("monster_count");
    }

    /** Adds what has come back since it was last looked at. */
    private Doc recover()
    {
        Doc world = player().doc("world");
        String[] step = player().doc("dataConfig").text("monster_interval").split(";");
        long interval = (long) (Long.parseLong(step[1]) * 1000 / (1 + effect(RECOVERY_BONUS) / 100));
        long steps = Math.max(now() - world.number("lastStaminaTime"), 0) / interval;
        world.add("lastStaminaTime", steps * interval);
        if (world.add("stamina", steps * Long.parseLong(step[0])) >= most())
        {
            world.set("stamina", most()).set("lastStaminaTime", now());
        }
        return world;
    }

    private Doc offers(Doc params)
    {
        return Doc.of("buy_stamina_max_cnt", PURCHASES_A_DAY, "cur_stamina_cnt", purchases, "cost", PRICE,
                      "stamina", PURCHASED, "value", GIVEN, "max_help_cnt", REQUESTS_A_DAY, "cur_help_cnt", requests,
                      "iswaithelp", waitsForHelp, "nowcount", 0, "maxcount", 1);
    }

    private Doc buy(Doc params)
    {
        require(purchases < PURCHASES_A_DAY, NO_MORE_TODAY);
        pay(Goods.gold(PRICE));
        return Doc.of("stamina", change(PURCHASED), "remain_gold", gold(), "cur_cnt", ++purchases);
    }

    /** The leader is the one who helps. */
    private Doc askAllies(Doc params)
    {
        require(isMember());
        require(!waitsForHelp, STILL_WAITING);
        require(requests < REQUESTS_A_DAY, NO_MORE_TODAY);
        String helper = player().doc("alliance").text("learderName");
        waitsForHelp = true;
        after(ALLY_TAKES, () -> {
            waitsForHelp = false;
            push("push.someone.helpyou", Doc.of("name", helper, "value", GIVEN, "stamina", change(GIVEN)));
            feature(AllianceHelp.class).askForStamina(helper);
        });
        return Doc.of("cur_cnt", ++requests);
    }
}
