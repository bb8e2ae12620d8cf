// Compiles the layout text of a package, which people write and review, into the description that UIPackage reads. All
// mistakes come at once, with file and line. The format is documented in Content/UI/README.md; a window looks like
// this:
//
//     package Mailbox
//     component MailWindow full
//         panel Panel center 1500x1200
//         text Title key=MAIL_TITLE
//         button BtnClose
//         list MailList fill in Panel cell=MailItem
//         text Empty center in Panel key=MAIL_EMPTY
//         controller mail_status pages=list,empty
//         when mail_status=empty hide MailList
//         when mail_status=list hide Empty
#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Graphics/Texture.h"

namespace Engine {

// What a layout refers to outside of its own text. Each may be left out.
struct UILayoutResources {
    std::function<std::optional<std::string>(const std::string& package)> Layout;  // the text of another package
    std::function<std::optional<std::string>(const std::string& path)> File;       // a picture, by the path as written
    // The members of a named series: "picture icon_{DishConfig} …" makes one icon for each row of that table,
    // {DishConfig:Group=2} for each row with that value.
    std::function<std::vector<std::string>(const std::string& name)> Series;
    // The names that the game's code relies on; see "Contracts" in the README.
    std::optional<std::string> Contract;
    std::string ContractFile = "contract";
};

// A window's row beside its component: "window Mode=Modal Singleton=no".
struct UIWindowEntry {
    std::string Class, Package, Component;
    std::map<std::string, std::string> Settings;
    std::string File;  // where it was written
    int Line = 0;
};

struct UICompiledPackage {
    std::string Name;
    std::string Bytes;  // to be stored as "<name>_ui.bytes"; empty when there were errors
    struct Atlas {
        std::string FileName;  // "<name>_atlas0.png"
        Image Content;
    };
    std::vector<Atlas> Atlases;
    std::vector<std::string> Needs;  // other packages, to be loaded first
    std::vector<UIWindowEntry> Windows;
    std::vector<std::string> Errors;
};

UICompiledPackage CompileLayout(std::string_view source, std::string_view fileName,
                                const UILayoutResources& resources = {});

}  // namespace Engine
