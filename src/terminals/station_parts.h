// The parts that only some families of sets have. Each is null for a station without it, and for no station.
#pragma once

#include "terminals/ralpost.h"
#include "terminals/station.h"

inline ral_ip *ip_part(const zdpost_tel *zd) {
    return zd == nullptr || zd->pt_rall == nullptr ? nullptr : zd->pt_rall->pt_ral_ip;
}
inline ral_ip *ip_part(const poste_tel *station) {
    return station == nullptr ? nullptr : ip_part(&station->zd);
}

inline ralpost_qev *phone_part(const zdpost_tel *zd) {
    return zd == nullptr || zd->pt_rall == nullptr ? nullptr : zd->pt_rall->pt_ral_qev;
}
inline ralpost_qev *phone_part(const poste_tel *station) {
    return station == nullptr ? nullptr : phone_part(&station->zd);
}
