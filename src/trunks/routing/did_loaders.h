// The loaders of the tables of direct inward dialling, which translator/tables/did_ranges.h describes.
#pragma once

// Step: reads NNPRFX and DIDNODE into tabtradid.
void ini_didnode();

// Step: reads NETPRFX and DIDNET into tabnet_tradid.
void ini_didnet();

// Steps: read DIDNAME, and then the ranges of DIDTRAD, into npd_did.
void ini_didname();
void ini_didtrad();
