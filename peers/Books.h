#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <utility>

#include "engine/content/Json.h"

namespace peer {

// Stores the servers' records permanently. All of them are in one file, which is always written as
// a whole. Any registered class can be a record if it names the section in which it is kept:
//   struct Market {
//     static constexpr const char* KeptAs = "Markets";
//     std::vector<Post> Posts;
//     FIELDS(Posts)
//   };
//   REGISTER_RECORD(Market);
//   m_Lobby.GetBooks().Edit<Market>().Posts.push_back(post);
// The calling .cpp includes "engine/reflect/Describe.h".
class Books {
 public:
  // Reads the records from the folder. Without a folder, they are only kept in memory. Throws if a
  // file cannot be read or was written by a newer version of the game, and then leaves it
  // unchanged.
  explicit Books(const std::string& folder = "");

  // Returns all records of a class by their number, for reading.
  template <class Record>
  const std::map<int32_t, Record>& All() {
    return ShelfOf<Record>().Records;
  }
  // Returns a record for changing, and creates it if necessary. Use the reference only until the
  // next Save or Undo.
  template <class Record>
  Record& Edit(int32_t number = 0) {
    return ShelfOf<Record>().Edit(number);
  }

  // Writes all changes. If the disk refuses, undoes them and returns false.
  bool Save();
  // Undoes all changes since the last Save.
  void Undo();

 private:
  using Texts = std::map<int32_t, std::string>;

  class Shelf {
   public:
    virtual ~Shelf() = default;
    virtual void Undo() = 0;
    // Returns the records whose text differs from the given one.
    virtual Texts Changes(const Texts& texts) const = 0;
    virtual void Keep() = 0;
  };

  template <class Record>
  class ShelfFor : public Shelf {
   public:
    explicit ShelfFor(const Texts& texts) {
      for (const auto& [number, text] : texts) engine::ReadJson(text, Records[number]);
    }
    Record& Edit(int32_t number) {
      const auto found = Records.find(number);
      const bool isNew = found == Records.end();
      m_Before.try_emplace(number, isNew ? std::nullopt : std::optional(found->second));
      return Records[number];
    }
    void Undo() override {
      for (auto& [number, before] : std::exchange(m_Before, {})) {
        before ? void(Records[number] = std::move(*before)) : void(Records.erase(number));
      }
    }
    Texts Changes(const Texts& texts) const override {
      Texts changes;
      for (const auto& [number, before] : m_Before) {
        std::string text = engine::WriteJson(Records.at(number));
        const auto known = texts.find(number);
        if (known == texts.end() || known->second != text) changes[number] = std::move(text);
      }
      return changes;
    }
    void Keep() override { m_Before.clear(); }

    std::map<int32_t, Record> Records;

   private:
    std::map<int32_t, std::optional<Record>> m_Before;  // none: the record is new
  };

  template <class Record>
  ShelfFor<Record>& ShelfOf() {
    std::unique_ptr<Shelf>& shelf = m_Shelves[Record::KeptAs];
    if (!shelf) shelf = std::make_unique<ShelfFor<Record>>(m_Texts[Record::KeptAs]);
    return static_cast<ShelfFor<Record>&>(*shelf);
  }

  bool Write(std::map<std::string, Texts>& changes);

  std::string m_File;
  std::map<std::string, Texts> m_Texts;  // the file's content, by section
  std::map<std::string, std::unique_ptr<Shelf>> m_Shelves;
};

}  // namespace peer
