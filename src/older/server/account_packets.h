/*
 * Defines plain records whose `FIELDS` lists name each member, so renaming a member also renames
 * its JSON key. The records stand alone, with no common base for an order number or an error code.
 * Two answers serve twice through aliases: a restore is answered like a backup, and a sent mail
 * like a deleted one, so a field added to either struct shows up in both uses.
 */
#pragma once

// The older game server's coupons, backups, purchase payloads and mail, named as they travel in JSON.
// Nothing builds or sends them.

#include "engine/data/fields.h"

#include <string>
#include <vector>

namespace plum {

struct Req_Coupon {
    std::string coupon, userId;

    FIELDS(Req_Coupon, coupon, userId);
};

struct Ack_Coupon {
    bool success = false;
    int detail = 0;
    std::string item;

    FIELDS(Ack_Coupon, success, detail, item);
};

struct Req_DataBackup {
    std::string uid;
    // Held as a JSON value and not as text, so a backup of whatever shape nests in the request
    // without a struct of its own.
    Json data;

    FIELDS(Req_DataBackup, uid, data);
};

struct Ack_DataBackup {
    bool success = false;
    int info = 0;
    std::string detail;

    FIELDS(Ack_DataBackup, success, info, detail);
};

struct Req_DataRestore {
    std::string uid;

    FIELDS(Req_DataRestore, uid);
};

using Ack_DataRestore = Ack_DataBackup;

struct Ack_DevPayLoad {
    std::string developerPayLoad;
    int64_t create_time = 0;

    FIELDS(Ack_DevPayLoad, developerPayLoad, create_time);
};

struct Ack_Payload {
    struct Result {
        // All of these are text, the two times included, whereas `create_time` in `Ack_DevPayLoad`
        // is a 64-bit number. The two records cannot share a parser for it.
        std::string developerPayLoad, user_id, item_id, create_time, verify_time, order_id, product_id,
            completed;

        FIELDS(Result, developerPayLoad, user_id, item_id, create_time, verify_time, order_id, product_id,
               completed);
    };

    bool success = false;
    int detail = 0;
    std::string Message;
    Result result;

    FIELDS(Ack_Payload, success, detail, Message, result);
};

struct MailList {
    std::string userId;
    int listCount = 0;
    int page = 0;

    FIELDS(MailList, userId, listCount, page);
};

struct Rev_Mail {
    std::string mailId, message, sender, confirmation, item;

    FIELDS(Rev_Mail, mailId, message, sender, confirmation, item);
};

struct Rev_mailList {
    std::vector<Rev_Mail> result;

    FIELDS(Rev_mailList, result);
};

struct Del_Mail {
    std::string mailId;

    FIELDS(Del_Mail, mailId);
};

struct Rev_delMail {
    bool success = false;

    FIELDS(Rev_delMail, success);
};

struct Send_MailList {
    std::string senderName, reciverId, message, confirmation, item;

    FIELDS(Send_MailList, senderName, reciverId, message, confirmation, item);
};

using Rev_sendMail = Rev_delMail;

struct CurrenTime {
    int64_t currentTime = 0;

    FIELDS(CurrenTime, currentTime);
};

} // namespace plum
