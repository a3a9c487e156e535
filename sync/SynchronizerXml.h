#pragma once

#include "sync/FieldObserver.h"

namespace game {

class XmlElement;

// Shows the fields of a record as attributes of an XML element, each under its key, defaults too. Lists have
// ";" between their elements. Nested objects, dictionaries and byte arrays are left out.
class SynchronizerXml final : public FieldObserver<SynchronizerXml> {
public:
    // The element must outlive this.
    explicit SynchronizerXml(XmlElement& elem);
    ~SynchronizerXml() override;

private:
    friend ValueSynchronizer<SynchronizerXml>;
    friend FieldObserver<SynchronizerXml>;

    template <class T>
    [[gnu::used]] void transfer(const char* key, const T& value);

    XmlElement& elem_;
};

} // namespace game
