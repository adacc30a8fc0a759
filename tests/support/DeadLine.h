#pragma once

#include <linux/filter.h>
#include <sys/socket.h>
#include <unistd.h>

namespace vestarn {

/** As with the cable out: whatever comes for the socket is lost, and nobody is told. */
inline bool cutCable(int socket)
{
	sock_filter dropAll = BPF_STMT(BPF_RET | BPF_K, 0);
	const sock_fprog program{.len = 1, .filter = &dropAll};
	return setsockopt(socket, SOL_SOCKET, SO_ATTACH_FILTER, &program, sizeof program) == 0;
}

/** Some systems let only root do it. */
inline bool canCutCables()
{
	const int unused = ::socket(AF_INET, SOCK_STREAM, 0);
	const bool isCut = cutCable(unused);
	close(unused);
	return isCut;
}

inline void mendCable(int socket)
{
	constexpr int unused = 0;
	setsockopt(socket, SOL_SOCKET, SO_DETACH_FILTER, &unused, sizeof unused);
}

} // namespace vestarn
