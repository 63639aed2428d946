#pragma once

#include "engine/graphics/sprite.h"
#include "engine/scene/binding.h"

#include <map>
#include <string>
#include <vector>

namespace plum {

class Image;
class Label;
struct User;

/// The picture of each avatar number.
class InforUserTable {
public:
    struct Element {
        std::string id;
        Sprite sprite;

        FIELDS(Element, id, sprite);
    };

    InforUserTable();

    static const InforUserTable& Instance();
    /// A number without a picture of its own gets the fallback.
    Sprite GetSprite(int id) const;

    /// Includes the fallback picture.
    std::vector<Element> elements;

private:
    void BuildDictionary();

    std::map<std::string, Sprite> dictionary;
};

/// A player's avatar, with their name and a crown where the layout has them. The style `avatar` is its look.
class PackUser : public Component {
public:
    void Init(const User& user, bool isTop1 = false);
    void SetAvatar(int id);

    Ref<Image> avt;
    Ref<Label> name;
    Ref<SceneObject> crown;

    FIELDS(PackUser, avt, name, crown);
};

} // namespace plum
