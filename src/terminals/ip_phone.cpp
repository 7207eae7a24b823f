#include "terminals/ip_phone.h"

#include "base/remanent_memory.h"

ralpost_qev *ralpost_qev::createRemanent(typterm) { return newtel<ralpost_qev>(); }
