package server.handlers;

import server.Feature;

/** The log-in data, and the days, which end when they say that "tomorrow" begins. */
public final class Session extends Feature
{
    private static final long DAY = 86_400;

    @Override
    protected void register()
    {
        on("login.init", params -> logInData());
        onLogIn(data -> data.set("db_timezone_offset", now() / 1000)); // where the game looks for the time
        onNewPlayer(this::awaitMorning);
    }

    private void awaitMorning()
    {
        at(player().number("tomorrow") * 1000, () -> {
            player().add("tomorrow", DAY);
            beginDay();
            awaitMorning();
        });
    }
}
