// Embedded voice mail, SIP, IP phones.
#include "forge/defaults/domains.h"

const domain_defaults voice_mail_sip_phones_defaults = {};
