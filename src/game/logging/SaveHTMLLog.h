// Exports the log as an HTML page with filters by level.
#pragma once

struct SaveHTMLLog {
    static std::string getHTMLString();
    /// Returns the current UTC time as "mar-5_09-07-03", or "2024_mar-5_09-07-03" with the year.
    static std::string getDateString(bool insertYear);
    /// Asks the player where to save the page.
    static void execute();
};
