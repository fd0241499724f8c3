#pragma once

#include "foundation/locale/LocaleProvider.h"
#include "kit/NumericStepper.h"
#include "kit/PickerList.h"
#include "kit/TextInput.h"
#include "mvc/Mediator.h"
#include "popup/frame/BaseView.h"

namespace poker::assets {
class DeviceService;
}
namespace poker::player {
class UserApplicationModel;
}

namespace poker::application {

// Tries nicknames and gift messages on all screens, and how numbers are written.
class TestsView final : public popup::BaseView {
public:
    static constexpr const char* TYPE = "tests_view";

    TestsView();
    TextInput& giftMessage() const { return *giftMessage_; }
    TextInput& nickName() const { return *nickName_; }
    void setLocales(const std::vector<foundation::Locale>& locales, const std::string& current);

private:
    void showNumber();

    Ref<TextInput> giftMessage_;
    Ref<TextInput> nickName_;
    Ref<TextInput> number_;
    Ref<NumericStepper> digits_;
    Ref<PickerList> locales_;
    Ref<Label> result_;
};

class TestsViewMediator final : public Mediator {
public:
    void initialize() override;

private:
    Inject<TestsView> view;
    Inject<assets::DeviceService> device;
    Inject<player::UserApplicationModel> user;
};

} // namespace poker::application
