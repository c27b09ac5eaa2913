package server.handlers;

import java.util.List;
import java.util.Locale;
import server.Doc;
import server.Feature;
import server.Goods;

/** The wishing well. Its counts and prices begin anew each day. */
public final class Prayers extends Feature
{
    /** The names in "pray" of wood, stone, iron, food and silver. */
    private static final List<String> KINDS = List.of("wood", "silver", "iron", "food", "steel");
    private static final int WELL = 428000;
    /** What a level of the well sets, in the order of its figures. */
    private static final List<String> FIGURES = List.of("wood", "food", "iron", "silver", "prayCountMax");
    /** The multipliers of one prayer after the other. */
    private static final int[] LUCK = {1, 2, 1, 5, 1, 1, 2, 10};
    private static final int PRICE_STEP = 2;

    private Doc morning;
    private int prayers;

    @Override
    protected void register()
    {
        onNewDay(() -> player().doc("pray").setAll(morning.copy()));
        on("user.pray.info", params -> told());
        on("user.pray", this::pray);
        onNewPlayer(() -> morning = player().doc("pray").copy());
        onLogIn(data -> data.doc("pray").setAll(told()));
    }

    private Doc told()
    {
        Doc state = player().doc("pray").set("ct", now());
        Buildings buildings = feature(Buildings.class);
        for (int i = 0; i < FIGURES.size() && buildings.levelOf(WELL) > 0; i++)
        {
            state.set(FIGURES.get(i), buildings.sumOf(WELL, "para" + (i + 1)));
        }
        return state;
    }

    private Doc pray(Doc params)
    {
        Doc state = told();
        int type = params.integer("resource");
        require(type >= Goods.WOOD && type <= (state.integer("isSteelOpen") == 1 ? Goods.SILVER : Goods.FOOD));
        require(state.number("prayCount") < state.number("prayCountMax"));

        String price = "gold" + KINDS.get(type);
        if (state.number("prayCount") < state.number("prayCountFree"))
        {
            state.add("prayCount", 1);
        }
        else if (state.number("freeFromItem") > 0)
        {
            state.add("freeFromItem", -1);
        }
        else
        {
            require(params.number("gold") == state.number(price)); // never more than the player has seen
            pay(Goods.gold(state.number(price)));
            state.add(price, PRICE_STEP);
            state.add("prayCount", 1);
        }

        long amount = state.number(KINDS.get(type));
        int luck = LUCK[prayers++ % LUCK.length];
        grant(Goods.of(type, amount * luck));
        Doc reply = state.copy().set("goldRemain", gold()).set("hit", luck).set("resource", type).set("num", amount);
        resources().forEach((name, total) -> reply.set(name.toUpperCase(Locale.ROOT), total));
        return reply;
    }
}
