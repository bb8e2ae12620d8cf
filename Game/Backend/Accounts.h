// What the account service is asked: to log in, to link further ways to log in, to tell who the player is, and to keep
// files of his. BackendAPICoroutines is how the game asks it.
#pragma once

#include <string>
#include <vector>

#include "Game/Server/Http/ServerOperation.h"

namespace Game {

// Beside the game server's own codes.
ENUM(AccountErrorCodes, AccountNotFound = 1001, LinkedToAnotherAccount = 1012, EntityFileOperationPending = 1350)

// What proves who somebody is. OtherDevice is the code that another device of his shows.
ENUM(IdentityKind, Device, Facebook, Apple, OtherDevice)

struct LinkedAccount {
    IdentityKind Platform = IdentityKind::Device;
    std::string PlatformUserId;
    RECORD(LinkedAccount, Platform, PlatformUserId)
};

struct AccountProfile {
    std::string DisplayName;
    std::string AvatarUrl;
    std::string CountryCode;
    std::vector<LinkedAccount> LinkedAccounts;
    RECORD(AccountProfile, DisplayName, AvatarUrl, CountryCode, LinkedAccounts)
};

struct LoginRequest {
    IdentityKind Kind = IdentityKind::Device;
    std::string Token;           // the device's identifier, or what the other service vouches with
    bool CreateAccount = false;  // for somebody new; else he is not found
    std::string CountryCode;
    RECORD(LoginRequest, Kind, Token, CreateAccount, CountryCode)
};
struct LoginResult {
    std::string PlayerId;
    std::string SessionTicket;
    std::string EntityId, EntityType;
    bool NewlyCreated = false;
    AccountProfile Profile;
    RECORD(LoginResult, PlayerId, SessionTicket, EntityId, EntityType, NewlyCreated, Profile)
};

struct LinkRequest {
    IdentityKind Kind = IdentityKind::Device;
    std::string Token;
    bool ForceLink = false;  // takes it from another account
    RECORD(LinkRequest, Kind, Token, ForceLink)
};
struct UnlinkRequest {
    IdentityKind Kind = IdentityKind::Device;
    RECORD(UnlinkRequest, Kind)
};
struct DeviceCode {
    std::string Code;  // six digits; it opens this account for ten minutes
    RECORD(DeviceCode, Code)
};
struct UpdateDisplayNameRequest {
    std::string DisplayName;
    RECORD(UpdateDisplayNameRequest, DisplayName)
};
struct UpdateAvatarUrlRequest {
    std::string ImageUrl;
    RECORD(UpdateAvatarUrlRequest, ImageUrl)
};

struct EntityRequest {
    std::string EntityId, EntityType;
    RECORD(EntityRequest, EntityId, EntityType)
};
struct EntityFile {
    std::string FileName;
    std::string DownloadUrl;
    int Size = 0;
    RECORD(EntityFile, FileName, DownloadUrl, Size)
};
struct GetFilesResult {
    std::vector<EntityFile> Files;
    RECORD(GetFilesResult, Files)
};
struct FileUploadRequest : EntityRequest {
    std::vector<std::string> FileNames;
    RECORD_FROM(FileUploadRequest, EntityRequest, FileNames)
};
struct UploadDetail {
    std::string FileName;
    std::string UploadUrl;  // takes one PUT of the file's bytes
    RECORD(UploadDetail, FileName, UploadUrl)
};
struct InitiateFileUploadsResult {
    std::vector<UploadDetail> UploadDetails;
    RECORD(InitiateFileUploadsResult, UploadDetails)
};

namespace AccountApi {
inline constexpr ServerQuestion<LoginRequest, LoginResult> Login{"/account/Login"};
inline constexpr ServerOperation<LinkRequest, ResultEmpty> Link{"/account/Link"};
inline constexpr ServerOperation<UnlinkRequest, ResultEmpty> Unlink{"/account/Unlink"};
inline constexpr ServerQuestion<ResultEmpty, DeviceCode> OfferCode{"/account/OfferCode"};  // the last one ends
inline constexpr ServerOperation<UpdateDisplayNameRequest, ResultEmpty> UpdateDisplayName{"/account/UpdateDisplayName"};
inline constexpr ServerOperation<UpdateAvatarUrlRequest, ResultEmpty> UpdateAvatarUrl{"/account/UpdateAvatarUrl"};
inline constexpr ServerQuestion<EntityRequest, GetFilesResult> GetFiles{"/account/GetFiles"};
inline constexpr ServerOperation<FileUploadRequest, InitiateFileUploadsResult> InitiateFileUploads{
    "/account/InitiateFileUploads"};
inline constexpr ServerOperation<FileUploadRequest, ResultEmpty> FinalizeFileUploads{"/account/FinalizeFileUploads"};
inline constexpr ServerOperation<FileUploadRequest, ResultEmpty> AbortFileUploads{"/account/AbortFileUploads"};
}  // namespace AccountApi

}  // namespace Game
