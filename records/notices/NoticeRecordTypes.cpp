/*
 * Hands the mail, notice, server and lock records to the binder; another record type needs its
 * header here and a place in a bind call.
 */
#include "records/locks/ContentsLockInfoScheme.h"
#include "records/locks/StoreLockInfoScheme.h"
#include "records/locks/UserLockSchema.h"
#include "records/mail/MailSchema.h"
#include "records/notices/NoticeInfoScheme.h"
#include "records/servers/ServerConfigSchema.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

void bindNoticeRecords(SerializerBinder& binder) {
    binder.bind<MailSchema, NoticeInfoScheme, ServerConfigSchema>();
    binder.bind<ContentsLockInfoScheme, StoreLockInfoScheme, UserLockSchema>();
}

} // namespace game
