#include "Expression.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdint>
#include <numbers>
#include <stdexcept>

namespace {

[[noreturn]] void fail(const std::string& what)
{
    throw std::runtime_error(what);
}

int wholeNumber(const std::string& text)
{
    int value = 0;
    if (std::from_chars(text.data(), text.data() + text.size(), value).ec != std::errc())
        fail("not a number: '" + text + "'");
    return value;
}

// A recursive descent parser that evaluates while it parses.
struct Expression {
    std::string_view text;
    const Vars& vars;
    std::size_t at = 0;

    struct Value {
        std::string text;
        double number() const
        {
            double result = 0;
            auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), result);
            if (error != std::errc() || end != text.data() + text.size())
                fail("not a number: '" + text + "'");
            return result;
        }
        bool truth() const { return !text.empty() && text != "0"; }
    };
    static Value of(double value) { return {numberText(value)}; }

    void skipSpaces()
    {
        while (at < text.size() && text[at] == ' ')
            ++at;
    }
    bool take(std::string_view token)
    {
        skipSpaces();
        if (text.substr(at, token.size()) != token)
            return false;
        at += token.size();
        return true;
    }
    Value evaluate()
    {
        Value value = ternary();
        skipSpaces();
        if (at != text.size())
            fail("cannot read '" + std::string(text) + "'");
        return value;
    }
    Value ternary()
    {
        Value condition = logicalOr();
        if (!take("?"))
            return condition;
        Value yes = ternary();
        if (!take(":"))
            fail("':' expected in '" + std::string(text) + "'");
        Value no = ternary();
        return condition.truth() ? yes : no;
    }
    Value logicalOr()
    {
        Value left = logicalAnd();
        while (take("||")) {
            Value right = logicalAnd();
            left = of(left.truth() || right.truth());
        }
        return left;
    }
    Value logicalAnd()
    {
        Value left = compare();
        while (take("&&")) {
            Value right = compare();
            left = of(left.truth() && right.truth());
        }
        return left;
    }
    Value compare()
    {
        Value left = sum();
        if (take("=="))
            return of(left.text == sum().text);
        if (take("!="))
            return of(left.text != sum().text);
        if (take("<"))
            return of(left.number() < sum().number());
        if (take(">"))
            return of(left.number() > sum().number());
        return left;
    }
    Value sum()
    {
        Value left = product();
        for (;;) {
            if (take("+"))
                left = of(left.number() + product().number());
            else if (take("-"))
                left = of(left.number() - product().number());
            else
                return left;
        }
    }
    Value product()
    {
        Value left = operand();
        for (;;) {
            if (take("*"))
                left = of(left.number() * operand().number());
            else if (take("/"))
                left = of(left.number() / operand().number());
            else if (take("%"))
                left = of(std::fmod(left.number(), operand().number()));
            else
                return left;
        }
    }
    Value operand()
    {
        if (take("-"))
            return of(-operand().number());
        if (take("!"))
            return of(!operand().truth());
        if (take("(")) {
            Value value = ternary();
            if (!take(")"))
                fail("')' expected in '" + std::string(text) + "'");
            return value;
        }
        skipSpaces();
        const std::size_t start = at;
        if (take("'")) {
            const std::size_t end = text.find('\'', at);
            if (end == text.npos)
                fail("unterminated string in '" + std::string(text) + "'");
            at = end + 1;
            return {std::string(text.substr(start + 1, end - start - 1))};
        }
        while (at < text.size()
            && (std::isalnum(static_cast<unsigned char>(text[at])) || text[at] == '_' || text[at] == '.'))
            ++at;
        const std::string word(text.substr(start, at - start));
        if (word.empty())
            fail("cannot read '" + std::string(text) + "'");
        if (std::isdigit(static_cast<unsigned char>(word[0])) || word[0] == '.')
            return of(Value{word[0] == '.' ? "0" + word : word}.number());
        if (take("("))
            return call(word);
        const auto found = vars.find(word);
        if (found == vars.end())
            fail("unknown name '" + word + "'");
        return {found->second};
    }
    Value call(const std::string& name)
    {
        std::vector<Value> given;
        while (!take(")")) {
            given.push_back(ternary());
            if (!take(",") && text.substr(at, 1) != ")")
                fail("')' expected in '" + std::string(text) + "'");
        }
        if (given.empty())
            fail(name + "() needs a value");
        if (name == "pick" && given.size() < 2)
            fail("pick() needs an index and at least one value");
        if (name == "pick")
            return given.at(1 + static_cast<std::size_t>(given[0].number()) % (given.size() - 1));
        if (name == "upper") {
            for (char& c : given[0].text)
                c = static_cast<char>(std::toupper(static_cast<unsigned char>(c)));
            return given[0];
        }
        const double a[2] = {given[0].number(), given.size() > 1 ? given[1].number() : 0};
        constexpr double degrees = std::numbers::pi / 180;
        if (name == "min")
            return of(std::min(a[0], a[1]));
        if (name == "max")
            return of(std::max(a[0], a[1]));
        if (name == "abs")
            return of(std::abs(a[0]));
        if (name == "floor")
            return of(std::floor(a[0]));
        if (name == "round")
            return of(std::round(a[0]));
        if (name == "sin")
            return of(std::sin(a[0] * degrees));
        if (name == "cos")
            return of(std::cos(a[0] * degrees));
        if (name == "rnd") { // deterministic for a given seed
            std::uint32_t x = static_cast<std::uint32_t>(a[0] * 1000 + 17) * 2654435761u;
            x ^= x >> 15;
            x *= 2246822519u;
            x ^= x >> 13;
            return of((x & 0xffff) / 65536.0);
        }
        fail("unknown function '" + name + "'");
    }
};

}

std::string substitute(std::string_view text, const Vars& vars)
{
    std::string result;
    for (std::size_t at = 0; at < text.size();) {
        const std::size_t open = text.find('{', at);
        result += text.substr(at, open - at);
        if (open == text.npos)
            break;
        const std::size_t close = text.find('}', open);
        if (close == text.npos)
            fail("'}' missing in '" + std::string(text) + "'");
        result += Expression{text.substr(open + 1, close - open - 1), vars}.evaluate().text;
        at = close + 1;
    }
    return result;
}

std::string numberText(double value)
{
    char text[32];
    value = std::round(value * 1000) / 1000;
    return {text, std::to_chars(text, text + sizeof text, value == 0 ? 0 : value).ptr};
}

std::vector<std::string> split(std::string_view text, char separator)
{
    std::vector<std::string> parts;
    int depth = 0;
    std::string part;
    for (char c : text) {
        depth += (c == '(') - (c == ')');
        if (c == separator && depth == 0) {
            parts.push_back(part);
            part.clear();
        } else if (c != ' ' || !part.empty())
            part += c;
    }
    if (!part.empty())
        parts.push_back(part);
    return parts;
}

namespace {

// Expands a list: "a b c", or the range "0..4".
std::vector<std::string> listed(const std::string& text)
{
    const std::size_t dots = text.find("..");
    if (dots == std::string::npos)
        return split(text, ' ');
    std::vector<std::string> numbers;
    for (int i = wholeNumber(text.substr(0, dots)), last = wholeNumber(text.substr(dots + 2)); i <= last; ++i)
        numbers.push_back(std::to_string(i));
    return numbers;
}

}

bool isScope(std::string_view name)
{
    return name == "if" || name == "let" || name == "each";
}

void forScope(pugi::xml_node node, const Vars& vars, const std::function<void(const Vars&)>& body)
{
    const std::string_view name = node.name();
    const pugi::xml_attribute first = node.first_attribute();
    if (name == "if") {
        if (Expression{first.value(), vars}.evaluate().truth())
            body(vars);
        return;
    }
    Vars inner = vars;
    if (name == "let") {
        for (pugi::xml_attribute value : node.attributes())
            inner[value.name()] = substitute(value.value(), inner);
        body(inner);
        return;
    }
    // The other attributes' lists advance in step with the first and wrap around if they are shorter.
    std::vector<std::pair<std::string, std::vector<std::string>>> along;
    for (pugi::xml_attribute list = first.next_attribute(); list; list = list.next_attribute())
        along.emplace_back(list.name(), split(substitute(list.value(), vars), ' '));
    const std::vector<std::string> values = listed(substitute(first.value(), vars));
    for (std::size_t i = 0; i < values.size(); ++i) {
        const std::size_t equals = values[i].find('=');
        inner[first.name()] = values[i].substr(0, equals);
        if (equals != std::string::npos)
            inner["hue"] = values[i].substr(equals + 1);
        for (const auto& [name, words] : along)
            if (!words.empty())
                inner[name] = words[i % words.size()];
        body(inner);
    }
}
