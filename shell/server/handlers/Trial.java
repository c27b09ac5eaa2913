package server.handlers;

import java.util.ArrayList;
import java.util.List;
import server.Doc;
import server.Feature;
import server.Goods;

/**
 * The trial: monsters one after the other, and a board whose cells strike them when they are linked. Whoever asks for
 * what no longer fits has missed a reply: he hears how things stand, free of charge.
 */
public final class Trial extends Feature
{
    private static final int TICKET = 209182;
    private static final int FIRST_CHEST = 209183; // of the first tier of kills; those of the others follow
    private static final int COLUMNS = 4;
    private static final int ATTACKS = 5;
    private static final String FIRST_BOARD = "0|0|1|2|0|1|1|2|2|2|1|0|0|1|2|0";
    private static final String NEW_CELLS = "0120112021022011";

    private int newCells;

    @Override
    protected void register()
    {
        on("trial.start", this::start);
        on("trial.atk", this::attack);
        on("trial.buy", params -> buyAttacks());
        on("trial.reward", params -> openChest());
        on("trial.finish", params -> finish());
        onNewDay(() -> trial().set("freeTrial", 1).set("buyTrial", 0));
    }

    private Doc trial()
    {
        return player().doc("trialField");
    }

    private Doc state()
    {
        return Doc.of("trialField", trial().copy());
    }

    /** The last price holds for all further purchases. */
    private Goods price(String key, String purchases)
    {
        String[] prices = config("activityconfig2").text(key).split(";");
        return Goods.gold(Long.parseLong(prices[Math.min(trial().integer(purchases), prices.length - 1)]));
    }

    private boolean hasChest()
    {
        return !trial().text("rewardMonster").isEmpty();
    }

    private Doc start(Doc params)
    {
        Doc trial = trial();
        boolean goesOn = !trial.text("monster").isEmpty() && trial.number("blood") > 0 && trial.number("freeAtk") > 0;
        if (goesOn || hasChest())
        {
            return state();
        }
        switch (params.integer("type"))
        {
            case 0 -> {
                require(trial.number("freeTrial") > 0);
                trial.add("freeTrial", -1);
            }
            case 1 -> pay(Goods.item(TICKET, 1));
            default -> {
                pay(price("k8", "buyTrial"));
                push("push.city.refresh", Doc.of("gold", gold()));
                trial.add("buyTrial", 1);
            }
        }
        trial.set("freeAtk", ATTACKS).set("buyAtk", 0).set("chargeAtkTimes", 0).set("screen", FIRST_BOARD);
        meet(rows("trial").get(0));
        return state();
    }

    private void meet(Doc monster)
    {
        trial().set("monster", monster.text("id"));
        trial().set("blood", monster.integer("blood")).set("maxBlood", monster.integer("blood"));
    }

    private Doc attack(Doc params)
    {
        Doc trial = trial();
        List<String> board = new ArrayList<>(List.of(trial.text("screen").split("\\|")));
        List<Integer> chain = List.of(params.text("ids").split("\\|")).stream().map(Integer::parseInt).toList();
        if (trial.number("freeAtk") <= 0 || trial.number("blood") <= 0 || hasChest() || !isChain(board, chain))
        {
            return state().set("gold", gold());
        }

        long harm = Long.parseLong(config("activityconfig").text("k4").split(";")[Integer.parseInt(board.get(chain.get(0) - 1))]);
        boolean isStrong = params.text("gold").equals("true") || params.integer("gold") == 1;
        if (isStrong)
        {
            pay(price("k10", "chargeAtkTimes"));
            trial.add("chargeAtkTimes", 1);
            harm *= config("activityconfig").number("k11");
        }
        trial.add("freeAtk", -1);
        trial.set("blood", Math.max(trial.number("blood") - harm * chain.size(), 0));
        for (int cell : chain)
        {
            board.set(cell - 1, String.valueOf(NEW_CELLS.charAt(newCells++ % NEW_CELLS.length())));
        }
        trial.set("screen", String.join("|", board));
        if (trial.number("blood") == 0)
        {
            leaveChest();
        }
        return Doc.of("trialField", trial.copy(), "gold", gold());
    }

    /** Of like cells that touch, each once. */
    private static boolean isChain(List<String> board, List<Integer> chain)
    {
        for (int i = 0; i < chain.size(); i++)
        {
            int cell = chain.get(i) - 1;
            require(cell >= 0 && cell < board.size());
            int before = i == 0 ? cell : chain.get(i - 1) - 1;
            boolean touches = Math.abs(cell % COLUMNS - before % COLUMNS) <= 1 && Math.abs(cell / COLUMNS - before / COLUMNS) <= 1;
            if (!touches || chain.indexOf(cell + 1) != i || !board.get(cell).equals(board.get(chain.get(0) - 1)))
            {
                return false;
            }
        }
        return true;
    }

    /** The next monster waits behind it, if there is one. */
    private void leaveChest()
    {
        List<Doc> monsters = rows("trial");
        int fallen = monsters.indexOf(row(trial().text("monster")));
        trial().set("rewardMonster", trial().text("monster"));
        if (fallen + 1 < monsters.size())
        {
            meet(monsters.get(fallen + 1));
        }
    }

    private Doc buyAttacks()
    {
        Doc trial = trial();
        if (trial.number("freeAtk") == 0 && trial.number("blood") > 0)
        {
            pay(price("k9", "buyAtk"));
            trial.add("buyAtk", 1);
            trial.set("freeAtk", config("activityconfig").integer("k8"));
        }
        return Doc.of("times", trial.integer("freeAtk"), "gold", gold());
    }

    private Doc openChest()
    {
        if (!hasChest())
        {
            return state().set("reward", List.of());
        }
        int kills = rows("trial").indexOf(row(trial().text("rewardMonster"))) + 1;
        int tier = 0;
        for (String band : config("activityconfig").text("k12").split(";"))
        {
            kills -= Integer.parseInt(band);
            tier += kills > 0 ? 1 : 0;
        }
        trial().set("rewardMonster", "");
        List<Doc> reward = grant(Goods.item(FIRST_CHEST + Math.min(tier, 2), 1));
        return Doc.of("trialField", trial().copy(), "reward", reward);
    }

    private Doc finish()
    {
        trial().set("blood", 0).set("rewardMonster", "");
        return state();
    }
}
