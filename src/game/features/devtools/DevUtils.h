// Helpers for experiments in code: a value cycler, and a hook that runs when a developer signs in.
#pragma once

class Game;

class DevUtils {
public:
    /// Returns `values[startIndex]` on the first call for an id, and then the following values in a loop. Returns
    /// nothing for an index outside the list.
    template <class T>
    static std::optional<T> getNextValue(
        const std::string& id, const std::vector<T>& values, std::size_t startIndex = 0)
    {
        const std::size_t index = nextIndex(id, values.size(), startIndex);
        return index < values.size() ? std::optional<T>(values[index]) : std::nullopt;
    }

    explicit DevUtils(Game*) { }

    /// Called when a developer signs in. Empty: put temporary checks of the static data here.
    void runChecks() { }
    // Unused. countMagicboxes() does nothing, and listRoomsAndItems() logs a fixed text.
    void countMagicboxes() { }
    void listRoomsAndItems();

private:
    static std::size_t nextIndex(const std::string& id, std::size_t count, std::size_t startIndex);
};
