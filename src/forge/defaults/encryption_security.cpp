// Encryption, security of IP phones, the passive server, causes of SIP.
#include "forge/defaults/domains.h"

const domain_defaults encryption_security_defaults = {};
