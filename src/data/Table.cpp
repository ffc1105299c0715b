/*
 * Implements the part of a table that does not depend on its row type. Constructing a table enters
 * it in All(); Read parses a document's text into TableRows and makes them the Shown rows, which
 * the lookups use. Parsed texts are kept by hash, so returning to an earlier text costs no
 * parsing.
 */
#include "data/Table.h"

#include "engine/core/Format.h"
#include "engine/io/Json.h"

namespace game {

struct AnyTable::Content {
  struct Version {
    std::shared_ptr<TableRows> Rows;
    std::string Fault;
  };
  // Of each text that the document had, by its hash. Somebody may still hold rows of former ones.
  std::map<size_t, Version> Versions;
  // Starts as an empty set, so lookups work before the first Read.
  std::shared_ptr<const TableRows> Shown = std::make_shared<TableRows>();
};

AnyTable::AnyTable(const char* document, const char* list, const RowClass& rowClass, Repeated rule)
    : Document(document), List(list), m_Class(rowClass), m_Rule(rule) {
  auto& all = const_cast<std::vector<AnyTable*>&>(All());
  // Keeps the list sorted by document name, whatever order the tables are constructed in.
  all.insert(std::upper_bound(all.begin(), all.end(), this,
                              [](const AnyTable* a, const AnyTable* b) {
                                return std::string_view(a->Document) < b->Document;
                              }),
             this);
}

AnyTable::~AnyTable() = default;

const std::vector<AnyTable*>& AnyTable::All() {
  // Created on first use, so tables constructed during static initialisation can enter themselves
  // from any source file.
  static std::vector<AnyTable*> tables;
  return tables;
}

const std::string& AnyTable::Read(std::string_view text, Absent rows) {
  Content& content = *m_Content;
  // A text seen before gives its stored rows and also its stored fault again. Map entries do not
  // move, so the returned reference outlasts later reads.
  auto& [read, fault] = content.Versions[std::hash<std::string_view>()(text)];
  if (!read) {
    read = std::make_shared<TableRows>();
    try {
      read->Read(engine::Json::ParseOrEmpty(text)[List], m_Class, m_Rule);
    } catch (const std::exception& failure) {
      fault = engine::Format("row {0}: {1}", read->FaultyRow(), failure.what());
    }
  }
  std::shared_ptr<const TableRows> latest = read;
  if (rows == Absent::Stay && !IsEmpty()) {
    // Adds to a copy, so whoever holds the Shown rows sees no change in them.
    auto all = std::make_shared<TableRows>(*content.Shown);
    all->Add(*latest, m_Rule);
    latest = all;
  }
  content.Shown = latest;
  return fault;
}

const std::vector<std::string>& AnyTable::Columns() const {
  return m_Content->Shown->Columns();
}

const std::vector<const void*>& AnyTable::Rows() const {
  return m_Content->Shown->Rows();
}

const void* AnyTable::FindRow(const RowKey& key) const {
  return m_Content->Shown->Find(key);
}

}  // namespace game
