package server.handlers;

import server.Doc;
import server.Feature;

/** The log-in data. */
public final class Session extends Feature
{
    private static final long DAY = 86_400;

    @Override
    protected void register()
    {
        on("login.init", params -> logInData());
        onLogIn(this::tellTime);
    }

    private void tellTime(Doc data)
    {
        long seconds = now() / 1000;
        data.set("db_timezone_offset", seconds); // where the game looks for the time
        while (data.number("tomorrow") <= seconds)
        {
            data.add("tomorrow", DAY);
        }
    }
}
