// An operator is a station without a set. While he is logged on he has the equipment number of one, and with
// it the devices behind that set: data terminal, add-on modules, computer. The set's station keeps in its
// record what they were, and gets them back at log-off.
//
// Stations are named by their logical numbers. The link is that of whichever of the two has the equipment.
// Nothing is moved without a link, or when a station has no list of devices.
#pragma once

struct poste_tel;

bool has_operator_audio(const poste_tel &set);

// Asked by the running exchange.

// `nowhere` in all three for -1.
void GetAdrPhy(int neqt, int *crystal, int *coupler, int *terminal);
// The link of digital sets on which an equipment is, and where its devices begin in tab_jq_typ; -1 when it is
// on none.
int getTabEqt(int neqt);
int getTabJqTypInd(int neqt);
// The slot of that link which leads to a device (typ_device), 255 when none does.
int getSubdevAdr(int neqt, int device);

// Only operators of the terminal types that have soft keys take devices over. Each is the two stages below
// it.
void Log_On_subdevice(int agent, int set);
void SavePostSubdeviceInfo(int agent, int set);     // from the link into the set's record
void SetOperatorSubdeviceInfo(int agent, int set);  // onto the link what both have
void Log_Off_Subdevice(int set, int agent);
void SaveOperatorSubdeviceInfo(int set, int agent);  // his modules from the link into his record
void SetPostSubdeviceInfo(int set, int agent);       // the set's devices back onto the link

// The ends of those stages: whose data terminal, and whose station, stands on the equipment number of the
// device.
void Log_On_EqtData(int agent, int set);
void Log_Off_EqtData(int set, int agent);
void Log_On_MacPc(int agent, int set);
void Log_Off_MacPc(int set);

// The operator takes the service state and model of the set; its sound, if it is a set for operators.
void ACD_Init_Pt_Term(int agent, int set);
void ACD_Init_Pt_Rall_Audio(int agent, int set);

// Cancels the operator's forwardings when the group that he enters demands that.
void SetOperatorForSpePgEntry(int nulog, int pg);

// The port of this task; negative until it is made.
inline int myPortLi = -1;
// Makes afePort, the address of the application that supervises call distribution. A failure is traced.
bool ACD_InitAFEPort();
