#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/Array.h"
#include "core/Ref.h"

namespace vestarn {

class Command;

/** The application: the servers to choose from, the chosen one, and what the client asks of the platform. */
namespace GameMidlet {

inline std::int8_t CLIENT_TYPE = 4;
inline std::string IP;
inline int PORT = 14444;
inline std::int8_t serverLogin = 0;
inline std::int8_t userProvider = 0;
inline std::string clientAgent;
inline bool isWorldver = false;
inline std::string inFoSMS;

// One element for each server.
inline Array<std::string> nameServer, ipList;
inline Array<int> portList;
inline Array<std::int8_t> serverLoginList, language, serverST;

/** Builds all that must exist before the canvas. */
void create();

struct Server {
	std::string name, host;
	std::uint16_t port = 0;
	std::int8_t login = 0, language = 0;
};

void loadLinkRMS();
void useBuiltServer();
void setServers(const std::vector<Server>& servers);
void saveIP();
int getWorldIndex();
int getLastIndex();

std::string readFileText(const std::string& fileName);

void exit();
void notifyDestroyed();

/** False when nothing opened the address. */
bool platformRequest(const std::string& url);
void sendSMS(const std::string& data, const std::string& to, const Ref<Command>& successAction,
			 const Ref<Command>& failAction);
void sendSMSRe(const std::string& data, const std::string& to, const Ref<Command>& successAction,
			   const Ref<Command>& failAction);

} // namespace GameMidlet

/** The address of the game's web page. */
std::string getFAQLink();

} // namespace vestarn
