// Row numbers in an order that their owner knows. They lie in short leaves, so that one more or less moves
// few others.
#pragma once

#include <algorithm>
#include <cstdint>
#include <vector>

class row_order {
  public:
    struct place {
        std::size_t leaf, index;
    };

    bool empty() const { return leaves_.empty(); }
    std::int32_t last() const { return leaves_.back().back(); }
    place end() const { return {leaves_.size(), 0}; }
    void clear() { leaves_.clear(); }

    // The place of the first number that is not `before`, or the end; `before` holds for the numbers up to
    // there.
    template <class condition>
    place find(condition before) const {
        const auto leaf = std::partition_point(leaves_.begin(), leaves_.end(),
                                               [&](const auto &numbers) { return before(numbers.back()); });
        if (leaf == leaves_.end()) return end();
        const auto number = std::partition_point(leaf->begin(), leaf->end(), before);
        return {static_cast<std::size_t>(leaf - leaves_.begin()),
                static_cast<std::size_t>(number - leaf->begin())};
    }

    void append(std::int32_t number) {
        if (leaves_.empty() || leaves_.back().size() == longest_leaf) leaves_.emplace_back();
        leaves_.back().push_back(number);
    }
    void insert(place where, std::int32_t number) {
        if (where.leaf == end().leaf) return append(number);
        auto &leaf = leaves_[where.leaf];
        leaf.insert(leaf.begin() + where.index, number);
        if (leaf.size() <= longest_leaf) return;
        const auto middle = leaf.begin() + longest_leaf / 2;
        std::vector<std::int32_t> second_half(middle, leaf.end());
        leaf.erase(middle, leaf.end());
        leaves_.insert(leaves_.begin() + where.leaf + 1, std::move(second_half));
    }

    void erase(place where) {
        auto &leaf = leaves_[where.leaf];
        leaf.erase(leaf.begin() + where.index);
        if (leaf.empty()) leaves_.erase(leaves_.begin() + where.leaf);
    }

    // The numbers from `first` to before `end`.
    std::vector<std::int32_t> between(place first, place end) const {
        std::vector<std::int32_t> numbers;
        for (; first.leaf <= end.leaf && first.leaf < leaves_.size(); first = {first.leaf + 1, 0}) {
            const auto &leaf = leaves_[first.leaf];
            numbers.insert(numbers.end(), leaf.begin() + first.index,
                           first.leaf == end.leaf ? leaf.begin() + end.index : leaf.end());
        }
        return numbers;
    }
    std::vector<std::int32_t> all() const { return between({0, 0}, end()); }

  private:
    static constexpr std::size_t longest_leaf = 1024;
    std::vector<std::vector<std::int32_t>> leaves_;  // none is empty
};
