// Writes plain data as bytes, and reads it, for two programs of the same build. A struct that contains texts or vectors
// needs a function fields(), which returns std::tie() of its members. Vectors keep the room that was reserved for them.
#pragma once

class Packer {
public:
    template <class... T>
    void operator()(T&... values)
    {
        (write(values), ...);
    }

    std::string bytes;

private:
    template <class T>
    void write(T& value)
    {
        if constexpr (std::is_trivially_copyable_v<T>) {
            append(&value, sizeof value);
        } else if constexpr (requires { value.fields(); }) {
            std::apply(*this, value.fields());
        } else {
            std::size_t size = value.size(), room = value.capacity();
            write(size);
            write(room);
            if constexpr (std::is_trivially_copyable_v<typename T::value_type>)
                append(value.data(), size * sizeof value[0]);
            else
                for (auto& each : value)
                    write(each);
        }
    }

    void append(const void* data, std::size_t size) { bytes.append(static_cast<const char*>(data), size); }
};

class Unpacker {
public:
    explicit Unpacker(std::string_view bytes) : rest_(bytes) { }

    /// Throws std::runtime_error if the bytes end too early.
    template <class... T>
    void operator()(T&... values)
    {
        (read(values), ...);
    }

private:
    template <class T>
    void read(T& value)
    {
        if constexpr (std::is_trivially_copyable_v<T>) {
            copy(&value, sizeof value);
        } else if constexpr (requires { value.fields(); }) {
            std::apply(*this, value.fields());
        } else {
            std::size_t size = 0, room = 0;
            read(size);
            read(room);
            require(size);
            value.reserve(room);
            value.resize(size);
            if constexpr (std::is_trivially_copyable_v<typename T::value_type>)
                copy(value.data(), size * sizeof value[0]);
            else
                for (auto& each : value)
                    read(each);
        }
    }

    void require(std::size_t size) const
    {
        if (size > rest_.size())
            throw std::runtime_error("Packed data is incomplete");
    }

    void copy(void* to, std::size_t size)
    {
        require(size);
        std::copy_n(rest_.data(), size, static_cast<char*>(to));
        rest_.remove_prefix(size);
    }

    std::string_view rest_;
};
