#pragma once

#include <functional>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include "host/Secrets.h"
#include "host/Store.h"

namespace vestarn {

/**
 * A run of the program before this one, in a process of its own: much of the client's state is static. The
 * program has a single thread when this is called, or the copy is not whole. What is started `meanwhile`
 * stays in this process, and is there when the run begins.
 */
template <class Play>
void earlierRun(
	Play play, const std::function<void()>& meanwhile = [] {})
{
	int mayBegin[2];
	ASSERT_EQ(pipe(mayBegin), 0);
	const pid_t run = fork();
	if (run == 0) {
		close(mayBegin[1]);
		char none;
		(void)!read(mayBegin[0], &none, 1); // waits for its end
		play();
		host::secrets::finish();
		host::store::finish();
		_exit(testing::Test::HasFailure());
	}
	meanwhile();
	close(mayBegin[0]);
	close(mayBegin[1]);
	int end = 0;
	waitpid(run, &end, 0);
	ASSERT_EQ(end, 0);
}

} // namespace vestarn
