// The log of this run as a web page, on which lines can be shown and hidden by their level.
#pragma once

struct SaveHTMLLog {
    static std::string getHTMLString();
    /// The present time as "mar-5_09-07-03", in UTC; with the year "2024_mar-5_09-07-03".
    static std::string getDateString(bool insertYear);
    /// Asks the player where to put the page.
    static void execute();
};
