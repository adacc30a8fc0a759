#pragma once

#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include "host/Secrets.h"

namespace vestarn {

/** A run of the program before this one, in a process of its own: much of the client's state is static. */
template <class Play>
void earlierRun(Play play)
{
	const pid_t run = fork();
	if (run == 0) {
		play();
		host::secrets::finish();
		_exit(testing::Test::HasFailure());
	}
	int end = 0;
	waitpid(run, &end, 0);
	ASSERT_EQ(end, 0);
}

} // namespace vestarn
