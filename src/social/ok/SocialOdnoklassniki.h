/*
 * Declares OK's variant of NetworkSocial, with the parser for its answers and the private call()
 * through which its requests are signed.
 */
#pragma once

#include "social/networks/NetworkSocial.h"

namespace poker::social {

// Returns the parsed body or throws, so whoever gets a result needn't look for an error code in
// it.
struct OKResponseDataParser final : Object, IResponseDataParser {
    Json parse(const Json& answer) const override;
};

class SocialOdnoklassniki final : public NetworkSocial {
public:
    explicit SocialOdnoklassniki(Ref<INetworkManager> manager);

    std::string socialNetType() const override { return "OK"; }
    bool isAuthorized(const AuthSocialData& data) const override;
    Promise<player::UserSocialModel> getMyUserModel() override;
    Text groupId() const override { return setting("ok.groupId"); }
    Promise<bool> groupIsMember(const Text& userId) override;
    Promise<std::vector<Text>> getMyFriends() override;

private:
    Promise<Json> call(const char* method, std::vector<HttpField> parameters = {}) const;
};

} // namespace poker::social
