package server;

/** What time and missing resources cost in gold: the game's own formulas, with the factors that it is sent. */
final class GoldPrices
{
    /** Of wood, stone, iron, food and silver in "resource_num3". */
    private static final int[] RATE_KEYS = {2, 4, 3, 1, 5};
    private static final int BRACKETS = 4;

    private GoldPrices()
    {
    }

    static long ofTime(Doc config, long seconds)
    {
        Doc factors = config.doc("cd_gold");
        double bend = Math.pow(seconds / 3600.0, factors.real("k2") / 100);
        return seconds <= 0 ? 0 : whole(seconds / (bend * factors.real("k1")));
    }

    static long ofResource(Doc config, int type, long amount)
    {
        double worth = amount * config.doc("resource_num3").real("k" + RATE_KEYS[type]);
        if (type == Goods.SILVER)
        {
            return whole(worth);
        }
        int bracket = 0;
        while (bracket < BRACKETS && amount > config.doc("resource_cost").real("k" + (bracket + 1)))
        {
            bracket++;
        }
        Doc curve = config.doc(bracket < BRACKETS ? "resource_num1" : "resource_num2");
        int first = bracket < BRACKETS ? bracket * 3 + 1 : 1;
        return whole(Math.pow(worth, curve.real("k" + (first + 1))) * curve.real("k" + first) +
                     curve.real("k" + (first + 2)));
    }

    private static long whole(double gold)
    {
        return Math.max((long) gold, 1);
    }
}
