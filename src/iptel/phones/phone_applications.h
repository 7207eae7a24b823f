// The steps that fill the application table of the IP phones (terminals/phones/phone_apps.h). In each, a row
// that the table refuses ends the reading without a word.
#pragma once

// Step: makes qev_app and qev_app_sfk, enters the internal applications, then those of RESAPPACC.
void ini_resappacc();
// Step: reads COSAPPLI and gives the external applications their key in each class of service.
void ini_cosappli();
// Step: reads COSINTAPP and gives the internal applications their key in each class of service.
void ini_cosintapp();
