#pragma once

#include "client/ui/windows/Parts.h"
#include "core/text/Nationality.h"

namespace game {

class LicenseWidget;
class RegisterLicenseWindow;

// One of the questions of RegisterLicenseWindow. What the player chose stays there for the next time.
class RegisterLicenseStep : public Component {
public:
    Ref<Button> Btn_Prev, Btn_Next, Btn_Confirm; // each may be absent

    virtual void onOpen() {}
    virtual bool checkNext() { return true; } // false, and a word about it, while something is missing
    virtual void AutoSelect() {}              // an answer, for scripted tests
    COMPONENT

protected:
    const RegisterLicenseWindow& window() const;
};

class RegisterLicense_Gender : public RegisterLicenseStep {
public:
    Ref<TabMenu> male, female, etc;

    int8_t selected() const; // as in LicenseInfo, -1 for none
    bool checkNext() override;
    void AutoSelect() override { tabs_.setSelected(male); }
    void onCreate() override;
    COMPONENT

private:
    TabMenuGroup tabs_;
};

class RegisterLicense_Age : public RegisterLicenseStep {
public:
    static constexpr int32_t ageRange[] = {10, 15, 20, 25, 30, 35, 40, 45}; // the last year of each
    // The text of a range, counted from 1: "16~20". "-" for none.
    static std::string buildString(int32_t index);

    Ref<SmartGrid> grid;

    uint8_t selected() const { return selected_; } // 0 for none
    bool checkNext() override;
    void AutoSelect() override { select(1); }
    void onCreate() override { select(0); }
    COMPONENT

private:
    void select(uint8_t range);

    uint8_t selected_ = 0;
};

class RegisterLicense_Nation : public RegisterLicenseStep {
public:
    Ref<SmartGrid> grid;

    Nationality selected() const { return selected_; }
    void onOpen() override;
    bool checkNext() override;
    void AutoSelect() override;
    COMPONENT

private:
    void refresh();

    Nationality selected_ = Nationality::None;
};

// The part of the country. It is asked anew each time.
class RegisterLicense_Address : public RegisterLicenseStep {
public:
    Ref<SmartGrid> grid;

    const std::string& selected() const { return selected_; } // its key, empty for none
    void onOpen() override;
    bool checkNext() override;
    void AutoSelect() override;
    COMPONENT

private:
    void refresh();

    std::vector<std::pair<std::string, std::string>> addresses_; // key and text
    std::string selected_;
};

// What the player likes: up to five things. A sixth one takes the place of the first.
class RegisterLicense_Prefs : public RegisterLicenseStep {
public:
    static constexpr std::size_t mostPrefs = 5;

    Ref<SmartGrid> grid;

    const std::vector<uint8_t>& selected() const { return selected_; } // in the order of choice
    void onOpen() override { refresh(); }
    void AutoSelect() override;
    COMPONENT

private:
    void toggle(uint8_t id);
    void refresh();

    std::vector<uint8_t> selected_;
};

// The card as it will be.
class RegisterLicense_Check : public RegisterLicenseStep {
public:
    Ref<LicenseWidget> license;

    void onOpen() override;
    COMPONENT
};

// Something that players may like.
class RegisterLicense_PrefsItem : public TabMenu {
public:
    Ref<Image> icon;
    Ref<Label> tmp_name;

    void Set(int32_t id); // one without a row has no picture
    COMPONENT
};

} // namespace game
